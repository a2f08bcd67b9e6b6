#include "engine/files/SafeFile.hpp"

#include "engine/core/Log.hpp"

#include <algorithm>
#include <cerrno>
#include <fcntl.h>
#include <sys/stat.h>
#include <system_error>
#include <unistd.h>
#include <vector>

namespace {

/// An open file, closed at the end of its block.
class Descriptor {
public:
    Descriptor(const std::filesystem::path& path, int flags) : number(open(path.c_str(), flags | O_CLOEXEC, 0600)) {}
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;
    ~Descriptor() {
        if (IsOpen())
            close(number);
    }

    bool IsOpen() const { return number >= 0; }
    int Number() const { return number; }

private:
    int number;
};

[[noreturn]] void Fail(const char* what, const std::filesystem::path& path) {
    throw std::system_error(errno, std::generic_category(), what + path.filename().string());
}

/// A renamed file is safe only once its folder is on the disk. Some file systems can't be asked for that, such as those
/// of folders that a virtual machine shares, or that are encrypted file by file.
void FlushFolder(const std::filesystem::path& folder) {
    const Descriptor descriptor(folder, O_RDONLY | O_DIRECTORY);
    if (!descriptor.IsOpen() || (fsync(descriptor.Number()) != 0 && errno != EINVAL && errno != ENOTSUP))
        Fail("can't flush ", folder);
}

/// A second name for the same bytes, in place of what had that name. Memory cards have no such names: there it is a
/// copy.
void Link(const std::filesystem::path& from, const std::filesystem::path& to) {
    std::filesystem::remove(to);
    std::error_code error;
    std::filesystem::create_hard_link(from, to, error);
    if (error)
        WriteToDisk(to, SafeFile(from).Read().value());
}

/// Nothing that the game keeps is lost with it, for that is in files.
void RemoveUnlessFile(const std::filesystem::path& path) {
    std::error_code error;
    if (!std::filesystem::is_regular_file(path, error))
        std::filesystem::remove_all(path);
}

/// Takes the files away again when what they were for fails: a full disk needs the room.
class HelperFiles {
public:
    explicit HelperFiles(std::initializer_list<std::filesystem::path> files) : files(files) {}
    HelperFiles(const HelperFiles&) = delete;
    HelperFiles& operator=(const HelperFiles&) = delete;
    ~HelperFiles() {
        std::error_code ignored;
        for (const std::filesystem::path& file : files)
            std::filesystem::remove(file, ignored);
    }

private:
    std::vector<std::filesystem::path> files;
};

}

Written TryToWrite(const std::function<void()>& write) {
    bool isFull = false;
    const bool isWritten = Guard("writing a file", [&] {
        try {
            write();
        } catch (const std::system_error& error) {
            const std::error_code& code = error.code();
            isFull = code == std::errc::no_space_on_device || code == std::errc::file_too_large ||
                     code == std::error_code(EDQUOT, std::generic_category());
            throw;
        }
    });
    return isWritten ? Written::Well : isFull ? Written::DiskIsFull : Written::Badly;
}

void CreateFolder(const std::filesystem::path& folder) {
    std::error_code error;
    if (std::filesystem::is_directory(folder, error))
        return;
    unlink(folder.c_str()); // which spares a folder that another thread has just made
    std::filesystem::create_directories(folder);
}

std::optional<std::string> ReadFromDisk(const std::filesystem::path& path) {
    const Descriptor descriptor(path, O_RDONLY);
    if (!descriptor.IsOpen() && errno == ENOENT)
        return std::nullopt;
    struct stat state{};
    if (!descriptor.IsOpen() || fstat(descriptor.Number(), &state) != 0)
        Fail("can't open ", path);
    constexpr std::size_t SOME = 4096; // what states no size may have some, too
    std::string bytes(std::max(std::size_t(state.st_size) + 1, SOME), '\0');
    for (std::size_t size = 0;;) {
        const ssize_t count = read(descriptor.Number(), &bytes[size], bytes.size() - size);
        if (count < 0 && errno != EINTR)
            Fail("can't read ", path);
        if (count == 0) {
            bytes.resize(size);
            return bytes;
        }
        size += static_cast<std::size_t>(std::max<ssize_t>(count, 0));
        if (size == bytes.size())
            bytes.resize(2 * size);
    }
}

void WriteToDisk(const std::filesystem::path& path, std::string_view bytes) {
    const Descriptor descriptor(path, O_WRONLY | O_CREAT | O_TRUNC);
    if (!descriptor.IsOpen())
        Fail("can't create ", path);
    while (!bytes.empty()) {
        const ssize_t written = write(descriptor.Number(), bytes.data(), bytes.size());
        if (written < 0 && errno != EINTR)
            Fail("can't write ", path);
        bytes.remove_prefix(static_cast<std::size_t>(std::max<ssize_t>(written, 0)));
    }
    if (fsync(descriptor.Number()) != 0)
        Fail("can't flush ", path);
}

void SafeFile::Replace(std::string_view bytes, bool keepsPrevious) const {
    const std::filesystem::path next = Copy(".new");
    const std::filesystem::path last = Copy(".last");
    for (const std::filesystem::path& file : {path, next, last, Copy(".old")})
        RemoveUnlessFile(file);
    const HelperFiles helpers{next, last};
    WriteToDisk(next, bytes);
    // The older copy goes last: the file itself may be damaged, and then it is the only good one until the rename.
    const bool hasLast = keepsPrevious && std::filesystem::exists(path);
    if (hasLast)
        Link(path, last);
    std::filesystem::rename(next, path);
    if (hasLast)
        std::filesystem::rename(last, Copy(".old"));
    FlushFolder(path.parent_path());
}

void SafeFile::Delete() const {
    for (const char* const ending : {".new", ".last", ".old", ""}) // the file last: a copy alone would bring it back
        std::filesystem::remove_all(Copy(ending));
}

void SafeFile::SetAside() const {
    Link(path, Copy(".damaged"));
}

bool SafeFile::Exists() const {
    const auto mayExist = [](const std::filesystem::path& file) {
        std::error_code error;
        return std::filesystem::exists(file, error) || error;
    };
    return mayExist(path) || mayExist(Copy(".old"));
}
