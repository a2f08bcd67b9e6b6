#pragma once

#include "engine/files/Content.hpp"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

/// The content as players download it, in asset bundles. The content's file "bundles.json" says what lies in each:
///
///     {
///         "general/faces": {"files": ["pictures/faces.png", "sprites/faces/"]},     a folder ends with "/"
///         "title/logo": {"needs": ["general/faces"], "variants": {"ja": "localized/ja/", "en": "localized/en/"}},
///         "title/words": {"localized": "words"},       a variant for each language, such as "localized/ja/words/"
///         "stage/{0}": {"each": "stages", "files": ["models/{0}/"]},                one for each file in the folder
///         "people": {"files": ["people/"], "isInApp": true},        the app has them as they were when it was built
///         "streamingassetbundles/song": {"isInApp": true}           and this cue sheet
///     }
///
/// Each banner with words on it ("localized/en/banners/") is one by itself, with a variant for each language.
///
/// A variant holds the bundle's files and those of its own folder, as if they lay beside the others. What has "crypto"
/// in its name is enciphered. All texts of a language are one variant of a bundle. Each cue sheet that doesn't come
/// with the app is a streaming file.
class Bundles {
public:
    explicit Bundles(const Content& content);

    bool Has(const std::string& name) const { return bundles.contains(name); }

    /// What lies in a bundle, by path. Of a streaming file it is the file alone.
    std::map<std::string, std::string> FilesIn(const std::string& name) const;

    /// Changes with everything in them.
    std::string Digest() const;
    /// Packed, by their names on the server, with a catalogue of that version.
    std::map<std::string, std::string> Files(std::int32_t version) const;

    /// The catalogue as a data asset. What isn't packed has no size.
    std::string Catalogue(std::int32_t version, const std::map<std::string, std::string>& packed) const;

    /// What the app itself brings along: all files but those that players download.
    Content AppContent() const;

private:
    struct Bundle {
        std::vector<std::string> files;
        std::string variantFolder;
        std::vector<std::string> needs;
        std::string language; // whose texts it holds
        bool isInApp = false;
    };

    std::vector<std::string> PathsOf(const std::string& file) const;
    std::string Pack(const std::string& name) const;
    std::vector<std::string> AllNeeds(const std::string& name) const;

    const Content content;
    std::map<std::string, Bundle> bundles; // by name, with its variant
};
