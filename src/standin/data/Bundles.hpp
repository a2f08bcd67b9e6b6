#pragma once

#include "engine/core/Content.hpp"

#include <cstdint>
#include <map>
#include <string>

namespace StandIn {

/// The content as players download it, in asset bundles. The content's file "bundles.json" says what lies in each:
///
///     {
///         "general/faces": {"files": ["pictures/faces.png", "sprites/faces/"]},     a folder ends with "/"
///         "title/logo": {"needs": ["general/faces"], "variants": {"ja": "localized/ja/", "en": "localized/en/"}}
///     }
///
/// A variant holds the bundle's files and those of its own folder, as if they lay beside the others. What has "crypto"
/// in its name is enciphered. Each cue sheet that doesn't come with the app is a streaming file.
class Bundles {
public:
    explicit Bundles(const Content& content);

    /// Changes with everything in them.
    std::string Digest() const;
    /// By their names on the server, with a catalogue of that version.
    std::map<std::string, std::string> Files(std::int32_t version) const;

    /// What the app needn't bring along.
    static std::vector<std::string> DownloadedFiles(const Content& content);

private:
    struct Bundle {
        std::string bytes;
        std::vector<std::string> needs;
    };

    void AddStreamingFiles(const Content& content);
    std::vector<std::string> AllNeeds(const std::string& name) const;
    std::string Catalogue(std::int32_t version) const;

    std::map<std::string, Bundle> bundles; // by name, with its variant
};

}
