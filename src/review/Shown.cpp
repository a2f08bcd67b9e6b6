#include "assets/data/ProductionData.hpp"
#include "data/master/DemoGroup.hpp"
#include "engine/Application.hpp"
#include "engine/animation/Animators.hpp"
#include "engine/assets/DataAsset.hpp"
#include "engine/core/LogPlace.hpp"
#include "engine/core/Objects.hpp"
#include "engine/core/Scene.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/format/Format.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/loading/Template.hpp"
#include "engine/records/FileRecords.hpp"
#include "engine/sound/Sound.hpp"
#include "figures/model/CharacterNode.hpp"
#include "figures/model/Motions.hpp"
#include "figures/places/StageLook.hpp"
#include "graphics/stage/ActionScripts.hpp"
#include "orvel/DocumentHolder.hpp"
#include "review/Review.hpp"

namespace {

/// What stands there by this name, or the default where it is missing or something else, which the game tells by
/// itself.
template <class Kind>
Kind In(const Json& json, const std::string& name, Kind otherwise = {}) {
    const auto* const object = json.As<JsonObject>();
    const Json* const found = object ? object->Find(name) : nullptr;
    const Kind* const value = found ? found->As<Kind>() : nullptr;
    return value ? *value : otherwise;
}

/// Reads all files of a kind as the game does.
class Reader {
public:
    explicit Reader(Review& review) : review(review) {}

    void ReadAll() {
        ReadFolder("motions/", &Reader::ReadMotions);
        ReadFolder("cameras/", &Reader::ReadCameras);
        ReadFolder("animators/", &Reader::ReadAnimator);
        ReadFolder("data/", &Reader::ReadData);
        ReadFolder("materials/", &Reader::ReadMaterial);
        ReadFolder("stages/", &Reader::ReadStage);
        ReadFolder("templates/", &Reader::ReadTemplate);
        ReadFolder("sound/", &Reader::ReadSounds);
        for (const auto& [path, document] : documents)
            CheckActions(document, path);
    }

private:
    using Read = void (Reader::*)(const std::string& name, const std::string& path);

    void ReadFolder(const std::string& folder, Read read) {
        for (const std::string& path : review.GetContent().PathsIn(folder)) {
            const LogPlace place(path);
            try {
                (this->*read)(path.substr(folder.size(), path.rfind('.') - folder.size()), path);
            } catch (const std::exception& error) {
                unread += review.GetContent().Read(path);
                const std::string mistake = error.what();
                review.Tell(mistake.starts_with(path) ? mistake : path + ": " + mistake);
            }
        }
    }

    void ReadMotions(const std::string& name, const std::string& path) {
        const Json sheet = FromFile<Json>(review.GetContent(), path);
        review.ExpectWords(sheet, {"poses", "motions"}, path);
        const auto motions = In<JsonObject>(sheet, "motions");
        for (const std::string& motion : motions.Names()) {
            known["motion"].insert(motion);
            review.ExpectWords(*motions.Find(motion), WordsOf(WrittenMotion()), path + ", " + motion);
        }
        ReadAnimator(name, path);
    }

    void ReadCameras(const std::string& name, const std::string& path) {
        const auto clips = FromFile<std::map<std::string, Json>>(review.GetContent(), path);
        for (const auto& [clip, moments] : clips)
            known["camera clip"].insert(clip);
        (void)Application::Current().GetAnimators().Load(name);
    }

    void ReadAnimator(const std::string& name, const std::string&) {
        const std::shared_ptr<const AnimatorController> controller = Application::Current().GetAnimators().Load(name);
        for (const AnimatorLayer& layer : controller->layers)
            for (const AnimatorState& state : layer.states)
                known["motion"].insert(state.name);
    }

    void ReadData(const std::string& name, const std::string& path) {
        const std::shared_ptr<const DataAsset> asset = DataAsset::Named(name).Get();
        if (const auto* const film = dynamic_cast<const DemoProductionData*>(asset.get()))
            CheckFilm(*film, path);
        if (!dynamic_cast<const Orvel::DocumentHolder*>(asset.get()))
            return;
        const Json& document = documents[path] = FromFile<Json>(review.GetContent(), path);
        for (const Json& action : In<JsonArray>(document, "actions")) {
            known["action"].insert(In<std::string>(action, "name"));
            if (const auto other = In<std::string>(action, "importActionName"); !other.empty())
                lent.insert(other);
            for (const Json& label : In<JsonArray>(action, "labels"))
                known["label"].insert(In<std::string>(label, "name"));
        }
    }

    void CheckFilm(const DemoProductionData& film, const std::string& path) {
        const Json written = FromFile<Json>(review.GetContent(), path);
        ExpectWords(written, WordsOf(film), path);
        for (const Json& actor : In<JsonArray>(written, "characters"))
            ExpectWords(actor, WordsOf(DemoProductionData::ProductionCharacter()), path + ", characters");
        if (!film.stageDataName.empty())
            review.ExpectFile("stages/" + film.stageDataName + ".json", path);
        std::set<std::string> sheets{film.bgmCueSheet};
        for (const DemoProductionData::ProductionCharacter& actor : film.characters)
            for (const auto& [kind, sheet] : film.CueSheetsOf(actor))
                sheets.insert(sheet);
        ExpectSounds(sheets, path);
        bool hasEnd = film.characters.empty();
        for (const DemoProductionData::ProductionCharacter& actor : film.characters)
            for (const Asset<Orvel::DocumentHolder>& document : actor.orvelDocuments)
                hasEnd |= !document || std::ranges::any_of(document->Unpack()->actions, &Reader::EndsFilm);
        const auto isThis = [&path](const demo& row) {
            return path.ends_with(Format("/{0:D9}.json", {std::int64_t(row.demo_id)}));
        };
        const bool isAlone = std::ranges::any_of(demo::data(), isThis); // a tale goes on by itself
        review.Expect(hasEnd || !isAlone, path, "no key ends it");
    }

    /// Nobody comes to a key behind a label that halts him. What can't be read may be the end.
    static bool EndsFilm(const Orvel::Action& action) {
        return std::ranges::any_of(action.keys, [&action](const Orvel::TimelineKey& key) {
            const auto* const script = key.As<Orvel::Script>();
            const auto haltsBefore = [&key](const Orvel::TimelineLabel& label) {
                return label.method == Orvel::TimelineLabel::Method::Stop &&
                       label.frameRange.end <= key.frameRange.start;
            };
            return script && std::ranges::none_of(action.labels, haltsBefore) &&
                   (!script->scriptObject || dynamic_cast<const DemoRequestEnd*>(script->scriptObject.Get().get()));
        });
    }

    void ExpectSounds(const std::set<std::string>& sheets, const std::string& place) {
        for (const std::string& sheet : sheets)
            if (!sheet.empty())
                review.ExpectFile("sound/" + sheet + ".acb", place);
    }

    // What a document names is looked for only as it is played, and a misspelt word in it says nothing.

    void CheckActions(const Json& document, const std::string& path) {
        const LogPlace file(path); // so that nothing is told twice
        ExpectWords(document, WordsOf(Orvel::DocumentRoot()), path);
        const Orvel::Action unwritten;
        std::set<std::int64_t> ids;
        for (const Json& action : In<JsonArray>(document, "actions")) {
            const std::string place = path + ", " + In<std::string>(action, "name");
            review.Expect(ids.insert(In<std::int64_t>(action, "id", unwritten.id)).second, place,
                          "another action has its id, too");
            ExpectWords(action, WordsOf(Orvel::Action()), place);
            ExpectKnown("action", In<std::string>(action, "importActionName"), place);
            for (const Json& label : In<JsonArray>(action, "labels"))
                ExpectWords(label, WordsOf(Orvel::TimelineLabel()), place);
            const bool isPart = lent.contains(In<std::string>(action, "name")) ||
                                In<std::string>(action, "overrideMethod") == "Key"; // another one's length counts
            const std::int64_t frames = isPart ? std::numeric_limits<std::int32_t>::max()
                                               : In<std::int64_t>(action, "frameCount", unwritten.frameCount);
            for (const Json& key : In<JsonArray>(action, "keys"))
                CheckKey(key, place, frames);
        }
    }

    void CheckKey(const Json& written, const std::string& place, std::int64_t frames) {
        Orvel::TimelineKey key;
        try {
            key.FromJson(written);
        } catch (const std::exception&) {
            return; // the game has told it
        }
        const std::string kind(EnumNames<Orvel::KeyType>::NameOf(key.Type()));
        review.Expect(key.frameRange.start <= frames, place,
                      "a key begins at " + std::to_string(key.frameRange.start) + ", when it is over");
        std::set<std::string> words = WordsOf(key);
        words.insert(kind);
        ExpectWords(written, std::move(words), place);
        const auto check = [&]<class Payload>(const Payload& payload) {
            review.ExpectWords(*written.As<JsonObject>()->Find(kind), WordsOf(payload), place + ", " + kind);
            Payload::VisitFields(payload, [&](const char*, const auto& value) { CheckName(key, value, place); });
        };
        std::visit(check, *key.payload);
        CheckWay(key, place);
    }

    void CheckName(const Orvel::TimelineKey&, const auto&, const std::string&) {}

    void CheckName(const Orvel::TimelineKey& key, const ResourceName& resource, const std::string& place) {
        if (key.As<Orvel::Motion>())
            ExpectKnown("motion", resource.name, place);
        else if (key.As<Orvel::Camera>())
            ExpectKnown("camera clip", resource.name, place);
        else if (!resource.name.empty())
            review.ExpectFile("templates/" + resource.name + ".json", place);
    }

    void CheckName(const Orvel::TimelineKey&, const NodeName& node, const std::string& place) {
        const bool isNamed = !node.name.empty() && node.name != NodeName().name;
        review.Expect(!isNamed || CharacterNode::GetNodeIdFromPath(node.name) != CharacterNode::Null, place,
                      "there is no node " + node.name);
    }

    /// The motion, the sound or the actions to which a key leads.
    void CheckWay(const Orvel::TimelineKey& key, const std::string& place) {
        if (const auto* const state = key.As<Orvel::State>())
            ExpectKnown("motion", state->stateName, place);
        if (const auto* const sound = key.As<Orvel::Sound>(); sound && sound->cueId >= 0)
            ExpectKnown("cue", std::to_string(sound->cueId), place);
        if (const auto* const hit = key.As<Orvel::Hitbox>()) {
            ExpectKnown("action", hit->damageStateName, place);
            if (hit->ignoreDeadBranch)
                ExpectKnown("action", hit->deadBranchAction, place);
        }
        if (const auto* const shot = key.As<Orvel::Projectile>(); shot && shot->useHitbox)
            ExpectKnown("action", shot->overrideLastDamage ? shot->lastDamageStateName : shot->damageStateName, place);
        if (const auto* const branch = key.As<Orvel::Branch>(); branch && !branch->toPrevAction) {
            ExpectKnown("action", branch->action, place);
            if (branch->frameFactor == Orvel::Branch::FrameFactor::Label)
                ExpectKnown("label", branch->label, place);
        }
        if (const auto* const order = key.As<Orvel::Opponent>();
            order && order->method == Orvel::Opponent::Method::SetAction)
            ExpectKnown("action", order->stringValue, place);
    }

    /// Beside the game's own, documents may have words that are only for those who write them.
    void ExpectWords(const Json& written, std::set<std::string> words, const std::string& place) {
        words.insert({"class", "comment", "forDevelopInvisible", "guid", "setting", "type", "typeName", "version"});
        review.ExpectWords(written, words, place);
    }

    /// In any file: which one counts depends on who plays it.
    void ExpectKnown(const std::string& kind, const std::string& name, const std::string& place) {
        const bool isKnown = known[kind].contains(name) || unread.find('"' + name + '"') != unread.npos;
        review.Expect(name.empty() || isKnown, place, "there is no " + kind + " " + name);
    }

    void ReadMaterial(const std::string& name, const std::string& path) {
        const std::shared_ptr<const Material> material =
            Application::Current().GetRenderer().Materials().Get(name).Get();
        const Json written = FromFile<Json>(review.GetContent(), path);
        review.ExpectWords(written, {"shader", "keywords", "values", "textures"}, path);
        if (!material->shader)
            return;
        const std::string shader = review.GetContent().Read("shaders/" + material->shader->Name() + ".glsl");
        for (const auto& [property, numbers] : material->values) // which can also say how it blends
            review.Expect(material->shader->HasProperty(property) || shader.find(property) != shader.npos, path,
                          "\"" + property + "\" says nothing");
    }

    /// Each cue as it is heard first.
    void ReadSounds(const std::string& name, const std::string& path) {
        if (!path.ends_with(".acb"))
            return;
        const std::string text = review.GetContent().Read(path), bank = name + ".awb";
        const Json written = FromJsonText<Json>(std::string_view(text).substr(0, text.find('\0')));
        review.ExpectWords(written, {"controls", "selectors", "waves", "cues"}, path);
        for (const Json& cue : In<JsonArray>(written, "cues"))
            review.ExpectWords(cue, WordsOf(Cue()), path + ", " + In<std::string>(cue, "name"));
        const std::shared_ptr<CueSheet> sheet = Application::Current().GetSound().ReadCueSheet(
            name + ".acb", review.GetContent().Has("sound/" + bank) ? bank : "");
        for (const Cue& cue : sheet->All()) {
            known["cue"].insert(std::to_string(cue.id));
            Guard("cue " + cue.name, [&] { (void)sheet->BlocksOf(cue, {}); });
        }
    }

    void ReadStage(const std::string& name, const std::string& path) {
        review.ExpectWords(FromFile<Json>(review.GetContent(), path), WordsOf(StageLook()), path);
        const auto look = FromFile<StageLook>(review.GetContent(), path);
        ExpectSounds({look.music, look.sound}, path);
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
    std::map<std::string, std::set<std::string>> known; // names that actions may say, by what they are of
    std::set<std::string> lent;                         // actions whose keys others play
    std::string unread;                                 // files that make no sense, and yet may have such names
    std::map<std::string, Json> documents;              // of actions, by file
};

}

void CheckShown(Review& review) {
    Reader reader(review);
    const LogSink usual = SetLogSink([&review](const std::string& line) { review.Tell(line); });
    const Finally restore([&usual] { SetLogSink(usual); });
    reader.ReadAll();
}
