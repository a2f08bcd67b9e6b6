#include "engine/Application.hpp"
#include "engine/animation/Animators.hpp"
#include "engine/assets/DataAsset.hpp"
#include "engine/core/LogPlace.hpp"
#include "engine/core/Objects.hpp"
#include "engine/core/Scene.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/loading/Template.hpp"
#include "engine/records/FileRecords.hpp"
#include "orvel/DocumentHolder.hpp"
#include "review/Review.hpp"

#include <algorithm>

namespace {

/// A document of actions, with its keys as they are written.
struct WrittenActions {
    struct Action {
        std::string name;
        std::vector<Json> keys;
        FIELDS(name, keys)
    };
    std::vector<Action> actions;
    FIELDS(actions)
};

/// Reads all files of a kind as the game does.
class Reader {
public:
    explicit Reader(Review& review) : review(review) {}

    /// Not what only follows from another mistake, and so repeats it.
    void Tell(const std::string& line) {
        if (std::ranges::none_of(review.Mistakes(),
                                 [&](const std::string& told) { return line.find(told) != line.npos; }))
            review.Tell(line);
    }

    void ReadAll() {
        ReadFolder("motions/", &Reader::ReadMotions);
        ReadFolder("cameras/", &Reader::ReadMotions);
        ReadFolder("animators/", &Reader::ReadMotions);
        ReadFolder("data/", &Reader::ReadData);
        ReadFolder("materials/", &Reader::ReadMaterial);
        ReadFolder("stages/", &Reader::ReadStage);
        ReadFolder("templates/", &Reader::ReadTemplate);
    }

private:
    using Read = void (Reader::*)(const std::string& name, const std::string& path);

    void ReadFolder(const std::string& folder, Read read) {
        for (const std::string& path : review.GetContent().PathsIn(folder)) {
            const LogPlace place(path);
            try {
                (this->*read)(path.substr(folder.size(), path.rfind('.') - folder.size()), path);
            } catch (const std::exception& error) {
                const std::string mistake = error.what();
                Tell(mistake.starts_with(path) ? mistake : path + ": " + mistake);
            }
        }
    }

    void ReadMotions(const std::string& name, const std::string&) {
        const std::shared_ptr<const AnimatorController> controller = Application::Current().GetAnimators().Load(name);
        for (const AnimatorLayer& layer : controller->layers)
            for (const AnimatorState& state : layer.states)
                motions.insert(state.name);
    }

    void ReadData(const std::string& name, const std::string& path) {
        if (!dynamic_cast<const Orvel::DocumentHolder*>(DataAsset::Named(name).Get().get()))
            return;
        const auto document = FromFile<WrittenActions>(review.GetContent(), path);
        for (const auto& [action, keys] : document.actions)
            for (const Json& key : keys)
                CheckKey(key, path + ", " + action);
    }

    /// What a key names is looked for only as it is played, and a misspelt word in it says nothing.
    void CheckKey(const Json& written, const std::string& place) {
        Orvel::TimelineKey key;
        key.FromJson(written);
        if (!key.payload)
            return;
        std::set<std::string> words;
        const auto checkField = [&]<class Value>(const std::string& word, const Value& value) {
            words.insert(word);
            if constexpr (std::is_same_v<Value, ResourceName>) {
                if (key.As<Orvel::Motion>() || key.As<Orvel::Camera>())
                    ExpectMotion(value.name, place);
                else if (!value.name.empty())
                    review.ExpectFile("templates/" + value.name + ".json", place);
            }
        };
        std::visit([&]<class Payload>(const Payload& payload) { Payload::VisitFields(payload, checkField); },
                   *key.payload);
        if (const auto* const state = key.As<Orvel::State>())
            ExpectMotion(state->stateName, place);
        const std::string kind(EnumNames<Orvel::KeyType>::NameOf(key.Type()));
        review.ExpectWords(*written.As<JsonObject>()->Find(kind), words, place + ", " + kind);
    }

    void ExpectMotion(const std::string& name, const std::string& place) {
        review.Expect(name.empty() || motions.contains(name), place, "there is no motion " + name);
    }

    void ReadMaterial(const std::string& name, const std::string&) {
        (void)Application::Current().GetRenderer().Materials().Get(name);
    }

    void ReadStage(const std::string& name, const std::string&) {
        (void)Application::Current().GetRenderer().Meshes().Get("stages/" + name);
    }

    /// Its objects never wake, so they need nothing of what surrounds them in the game.
    void ReadTemplate(const std::string& name, const std::string& path) {
        GameObject& asleep = Application::Current().GetScenes().Persistent().Root().AddChild("asleep");
        asleep.SetActive(false);
        const Finally destroy([&asleep] { Application::Current().GetObjects().DestroyImmediate(asleep); });
        const GameObject& made = Instantiate(Template<GameObject>{name}, asleep);
        for (const MeshRenderer* const renderer : made.GetInChildren<MeshRenderer>(true)) {
            for (const std::string& material : renderer->materials)
                review.ExpectFile("materials/" + material + ".json", path);
            const bool hasSheet = renderer->mesh.starts_with("chr_") || renderer->mesh.starts_with("stages/");
            if (!hasSheet) // which is read by itself
                (void)renderer->Mesh();
        }
    }

    Review& review;
    std::set<std::string> motions; // of all who act, and of cameras
};

}

void CheckShown(Review& review) {
    Reader reader(review);
    const LogSink usual = SetLogSink([&reader](const std::string& line) { reader.Tell(line); });
    const Finally restore([&usual] { SetLogSink(usual); });
    reader.ReadAll();
}
