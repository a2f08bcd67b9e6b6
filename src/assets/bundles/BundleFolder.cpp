#include "assets/bundles/BundleFolder.hpp"

#include "engine/core/Log.hpp"
#include "engine/files/SafeFile.hpp"

#include <cerrno>
#include <fstream>
#include <numeric>
#include <system_error>

namespace {

constexpr const char* UNFINISHED = ".part";

}

void BundleFolder::Open(const std::filesystem::path& folderName) {
    folder = folderName;
    files.clear();
    if (folder.empty())
        return;
    Guard("downloaded bundles", [this] { // whoever stores something there is told of a folder that can't be used
        CreateFolder(folder);
        for (const auto& entry : std::filesystem::directory_iterator(folder))
            Guard("downloaded bundle", [&] { Take(entry); });
    });
}

void BundleFolder::Take(const std::filesystem::directory_entry& entry) {
    const std::string name = entry.path().filename();
    const std::size_t end = name.find('-');
    const std::string file = name.substr(0, end);
    std::error_code error;
    if (!entry.is_regular_file(error) || end == name.npos || name.ends_with(UNFINISHED) || files.contains(file))
        std::filesystem::remove_all(entry.path()); // no file, or left behind by a client that was ended meanwhile
    else
        files[file] = {name.substr(end + 1), std::int64_t(entry.file_size())};
}

bool BundleFolder::Has(const std::string& file, const std::string& version) const {
    const auto found = files.find(file);
    return found != files.end() && found->second.version == version;
}

std::int64_t BundleFolder::Size() const {
    return std::accumulate(files.begin(), files.end(), std::int64_t(0),
                           [](std::int64_t sum, const auto& file) { return sum + file.second.size; });
}

void BundleFolder::Write(const std::filesystem::path& path, const std::string& bytes) {
    CreateFolder(path.parent_path());
    const std::filesystem::path unfinished = path.string() + UNFINISHED;
    errno = 0; // streams don't say why they fail, but leave this as it was then
    std::ofstream stream(unfinished, std::ios::binary);
    stream << bytes;
    stream.close();
    if (!stream) {
        const std::error_code reason(errno, std::generic_category());
        std::error_code ignored;
        std::filesystem::remove(unfinished, ignored);
        throw std::system_error(reason, "can't write " + path.filename().string());
    }
    std::filesystem::rename(unfinished, path);
}

void BundleFolder::Add(const std::string& file, const std::string& version, std::size_t size) {
    if (!Has(file, version))
        Remove(file);
    files[file] = {version, std::int64_t(size)};
}

void BundleFolder::Remove(const std::string& file) {
    if (const auto found = files.find(file); found != files.end()) {
        std::error_code ignored; // what is left is found at the next start
        std::filesystem::remove(PathOf(file, found->second.version), ignored);
        files.erase(found);
    }
}
