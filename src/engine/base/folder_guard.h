#pragma once

#include <string>

// Locks a folder against other FolderGuards until this object is destroyed or its process ends.
class FolderGuard {
public:
    // What to do if another process has locked the folder.
    enum class IfTaken { Refuse, Wait };

    explicit FolderGuard(const std::string& folder, IfTaken ifLocked = IfTaken::Refuse);
    ~FolderGuard();
    FolderGuard(const FolderGuard&) = delete;
    FolderGuard& operator=(const FolderGuard&) = delete;

    bool Refused() const { return refused_; }

private:
    int file_;
    bool refused_;
};
