#include "graphics/character/CharacterAssets.hpp"

#include "assets/data/BattleCharacterData.hpp"
#include "assets/data/StageData.hpp"
#include "engine/Application.hpp"
#include "engine/animation/Animators.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/records/FileRecords.hpp"
#include "figures/Look.hpp"
#include "figures/figure/Faces.hpp"
#include "figures/model/ModelMaker.hpp"
#include "figures/model/Motions.hpp"
#include "figures/places/StageLook.hpp"
#include "graphics/camera/CameraMoves.hpp"
#include "graphics/character/Looks.hpp"
#include "graphics/illustration/Illustrations.hpp"

namespace {

/// What of a character's sheet says how he fights, beside his look.
struct FighterSheet {
    std::string style;
    FIELDS(style)
};

/// STAGE stands for its name. The distance goes along with the player's character.
constexpr std::string_view STAGE_TEMPLATE = R"({
    "component": "MeshRenderer", "mesh": "stages/STAGE", "materials": ["stage"], "add": {"StageWind": {}},
    "objects": {
        "distance": {"position": [0, 0], "add": {"Background": {}, "MeshRenderer": {
            "mesh": "stages/STAGE/distance", "materials": ["stage"], "sortingOrder": 1}}},
        "air": {"position": [0, 0], "add": {"StageWind": {}, "MeshRenderer": {
            "mesh": "stages/STAGE/air", "materials": ["stage-air"], "sortingOrder": -9}}},
        "lights": {"position": [0, 0], "add": {"StageWind": {}, "MeshRenderer": {
            "mesh": "stages/STAGE/lights", "materials": ["stage-light"]}}}
    }
})";

class Maker {
public:
    explicit Maker(Content& content) : content(content) {}

    void AddCharacter(const std::string& asset) {
        Look look; // who has none that can be read isn't seen
        FighterSheet sheet;
        Guard("character " + asset, [&] {
            look = Look::Read(content, asset);
            sheet = FromFile<FighterSheet>(content, Look::SheetOf(asset));
        });
        AddPart(asset, "body", R"(["cloth"], "add": {"CharacterRig": {"character": ")" + asset + R"("}})", "Null");
        AddPart(asset, "face", R"(["toon-face"])", "b_C_Head");
        AddPart(asset, "hair", R"(["toon"])", "b_C_Head");
        const std::string order = "Character/Data/ModelOrder/" + asset, lists = "models/" + asset + "/";
        Add("data/" + order + ".json",
            look.weapon.empty()
                ? R"({"class": "ModelOrderData"})"
                : R"({"class": "ModelOrderData", "animatorController": ")" + MotionsOf(content, look.weapon) +
                      R"(", "formModelOrder": [{"bodyModelList": ")" + lists + R"(body", "faceModelList": ")" + lists +
                      R"(face", "hairModelList": ")" + lists + R"(hair"}]})");
        // Who fights from afar has attacks of his own, and who helps or hinders strikes nobody with it.
        std::string actions;
        for (const std::string& own : {"action/" + look.weapon, "action/" + sheet.style})
            if (content.Has("data/" + own + ".json"))
                actions += '"' + own + "\", ";
        Add("data/" + BattleCharacterData::NameOf(asset) + ".json",
            R"({"class": "BattleCharacterData", "uniqueSoundCueSheet": "se_)" + look.weapon +
                R"(", "uniqueVoiceCueSheet": ")" + VoiceSheetOf(asset) + R"(", "orvelDocuments": [)" + actions +
                R"("action/conditions"], "modelOrder": ")" + order + R"("})");
    }

    void AddStage(const std::string& name) {
        constexpr std::string_view MARK = "STAGE";
        std::string text(STAGE_TEMPLATE);
        for (std::size_t at; (at = text.find(MARK)) != text.npos;)
            text.replace(at, MARK.size(), name);
        Add("templates/stages/" + name + ".json", std::move(text));
        StageLook look;
        Guard("stage " + name, [&] { look = FromFile<StageLook>(content, "stages/" + name + ".json"); });
        Add("data/" + StageData::NameOf(name) + ".json",
            R"({"class": "StageData", "stagePrefab": "stages/)" + name + R"(", "stageName": ")" + name +
                R"(", "airEffectPrefab": "effects/air", "ambientSoundCueSheet": ")" + look.music +
                R"(", "placeCueSheet": ")" + look.sound + R"(", "bloomFilterParam": {"threshold": 0.8, "gain": 0.6})" +
                R"(, "daylight": )" + ToJsonText(Color(look.daylight)) + "}");
    }

    void Add(const std::string& path, std::string text) {
        if (!content.Has(path))
            content.Add(path, std::move(text));
    }

private:
    void AddPart(const std::string& asset, const std::string& part, const std::string& materials,
                 std::string_view node) {
        const std::string name = "models/" + asset + "/" + part;
        Add("templates/" + name + ".json", R"({"component": "MeshRenderer", "mesh": ")" + asset + "/" + part +
                                               R"(", "materials": )" + materials + "}");
        int id = 0;
        while (CharacterNode::GetNodeName(id) != node)
            id++;
        Add("data/" + name + ".json",
            R"({"class": "ModelListData", "models": [")" + name + R"("], "attachNode": )" + std::to_string(id) + "}");
    }

    Content& content;
};

}

void AddFaceScripts(Content& content) {
    for (const std::string& name : AddFaces(content))
        Maker(content).Add("data/faces/" + name + ".json", R"({"class": "ShowFace", "face": ")" + name + "\"}");
}

void AddCharacterModels(Content& content) {
    Maker maker(content);
    for (const std::string& asset : content.NamesIn("characters"))
        maker.AddCharacter(asset);
    AddFaceScripts(content);
    for (const std::string& name : content.NamesIn("stages"))
        maker.AddStage(name);
}

void UseCharacterModels(Application& application) {
    application.GetRenderer().makeMesh = [](const std::string& name) { return MakeModel(*Looks(), name); };
    application.GetAnimators().make = [](const std::string& name) -> std::optional<AnimatorController> {
        const std::shared_ptr<const Content> looks = Looks();
        if (looks->Has("motions/" + name + ".json"))
            return MakeMotions(*looks, name);
        const Content& own = Application::Current().GetScenes().GetContent();
        if (own.Has("cameras/" + name + ".json"))
            return MakeCameraMoves(own, name);
        return std::nullopt;
    };
}
