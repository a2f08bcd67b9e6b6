#pragma once

#include <filesystem>
#include <set>
#include <string>
#include <vector>

class Application;

/// The pictures that a tour leaves in a folder, and what is to be seen on them.
class TourAlbum {
public:
    explicit TourAlbum(std::filesystem::path folder);

    /// Of all that is shown now. Refuses when that is nothing, as between two scenes.
    bool Add(Application& application);

    /// The scenes of the content that are on no picture.
    std::vector<std::string> Missing(const std::filesystem::path& content) const;

private:
    const std::filesystem::path folder;
    std::set<std::string> seen;
    int pictures = 0;
};
