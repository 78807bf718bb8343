#pragma once

#include <string>

// Locks a folder against other FolderGuards until this object is destroyed or its process ends.
class FolderGuard {
public:
    // What to do if another FolderGuard has locked the folder.
    enum class IfLocked { Refuse, Wait };

    explicit FolderGuard(const std::string& folder, IfLocked ifLocked = IfLocked::Refuse);
    ~FolderGuard();
    FolderGuard(const FolderGuard&) = delete;
    FolderGuard& operator=(const FolderGuard&) = delete;

    // Returns true if this object couldn't lock the folder because another FolderGuard had locked it. A
    // folder that can't be opened is neither locked nor refused.
    bool IsRefused() const { return refused_; }

private:
    int descriptor_;
    bool refused_;
};
