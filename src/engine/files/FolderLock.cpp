#include "engine/files/FolderLock.hpp"

#include "engine/files/SafeFile.hpp"

#include <cerrno>
#include <fcntl.h>
#include <stdexcept>
#include <sys/file.h>
#include <unistd.h>

namespace {

int Open(const std::filesystem::path& folder) {
    CreateFolder(folder);
    if (access(folder.c_str(), W_OK | X_OK) != 0)
        throw std::runtime_error("nothing can be written to " + folder.string());
    return open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
}

}

/// Some file systems know no locks: there nobody is kept out.
FolderLock::FolderLock(const std::filesystem::path& folder) : descriptor(Open(folder)) {
    if (flock(descriptor, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK)
        return;
    close(descriptor);
    throw std::runtime_error("another program uses " + folder.string() + " already");
}

FolderLock::~FolderLock() {
    close(descriptor);
}
