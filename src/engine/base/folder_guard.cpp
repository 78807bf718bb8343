#include "engine/base/folder_guard.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>

// Locks the folder itself and not a file in it: that also works on a full disk, and a killed process leaves
// no lock file behind.
FolderGuard::FolderGuard(const std::string& folder, IfTaken ifLocked)
    : file_(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)),
      refused_(file_ >= 0 && flock(file_, ifLocked == IfTaken::Wait ? LOCK_EX : LOCK_EX | LOCK_NB) != 0 &&
               errno == EWOULDBLOCK) {}

FolderGuard::~FolderGuard() {
    if (file_ >= 0) close(file_);
}
