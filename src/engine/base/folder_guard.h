#pragma once

#include <string>

// Keeps other programs that ask the same way out of a folder, for as long as it lives or its process does.
class FolderGuard {
public:
    enum class IfTaken { Refuse, Wait };

    explicit FolderGuard(const std::string& folder, IfTaken ifTaken = IfTaken::Refuse);
    ~FolderGuard();
    FolderGuard(const FolderGuard&) = delete;
    FolderGuard& operator=(const FolderGuard&) = delete;

    bool Refused() const { return refused_; }  // somebody else has it

private:
    int file_;
    bool refused_;
};
