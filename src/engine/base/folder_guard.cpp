#include "engine/base/folder_guard.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>

// Locks the folder itself and not a file in it: that also works on a full disk, and a killed process leaves
// no lock file behind.
FolderGuard::FolderGuard(const std::string& folder, IfLocked ifLocked)
    : descriptor_(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)),
      refused_(descriptor_ >= 0 &&
               flock(descriptor_, ifLocked == IfLocked::Wait ? LOCK_EX : LOCK_EX | LOCK_NB) != 0 &&
               errno == EWOULDBLOCK) {}

FolderGuard::~FolderGuard() {
    if (descriptor_ >= 0) close(descriptor_);
}
