#pragma once

#include <string>

// Keeps other programs that ask the same way out of a folder, for as long as it lives or its process does.
class FolderLock {
public:
    explicit FolderLock(const std::string& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

    bool Refused() const { return refused_; }  // somebody else has it

private:
    int file_;
    bool refused_;
};
