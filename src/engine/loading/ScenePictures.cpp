#include "engine/loading/ScenePictures.hpp"

#include "engine/assets/AssetSource.hpp"
#include "engine/records/Json.hpp"
#include "engine/ui/Sprite.hpp"

#include <algorithm>
#include <functional>
#include <set>

namespace {

class Search {
public:
    explicit Search(AssetSource& assets) : assets(assets) {
        Try([&] { styles = Json::Parse(assets.Files().Read("styles.json")); });
    }

    void ReadFile(const std::string& path) {
        Try([&] { Look(Json::Parse(assets.Files().Read(path))); });
    }

    std::vector<Asset<Sprite>> found;

private:
    void Look(const Json& value) {
        if (const auto* const name = value.As<std::string>())
            Follow(*name);
        else if (const auto* const list = value.As<JsonArray>())
            std::ranges::for_each(*list, [this](const Json& element) { Look(element); });
        else if (const auto* const object = value.As<JsonObject>())
            std::ranges::for_each(object->Values(), [this](const Json& field) { Look(field); });
    }

    /// Any text may be a name: the file doesn't say which fields hold some.
    void Follow(const std::string& name) {
        if (name.empty() || !followed.insert(name).second)
            return;
        if (assets.Has(Sprite::FileOf(name)))
            Try([&] { found.push_back(assets.Load<Sprite>(name)); });
        if (const auto* const named = styles.As<JsonObject>(); named && named->Find(name))
            Look(*named->Find(name));
        if (const std::string file = "templates/" + name + ".json"; assets.Files().Has(file))
            ReadFile(file);
    }

    /// What fails here fails again when the scene is built, which tells of it.
    static void Try(const std::function<void()>& load) {
        try {
            load();
        } catch (const std::exception&) {
        }
    }

    AssetSource& assets;
    Json styles;
    std::set<std::string> followed;
};

}

std::vector<Asset<Sprite>> LoadPicturesOf(AssetSource& assets, const std::string& sceneFile) {
    Search search(assets);
    search.ReadFile(sceneFile);
    return std::move(search.found);
}
