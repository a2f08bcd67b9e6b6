#include "engine/records/EnumNames.hpp"
#include "engine/text/Ascii.hpp"
#include "scenes/demo/AdvGraphicObjectCutin.hpp"
#include "scenes/demo/commands/CustomCommands.hpp"

namespace {

constexpr const char* LAYER = "Cutin";
constexpr const char* FRAMELESS = "999"; // how pictures begin that have no frame

/// Does something to a panel. Nothing happens when there is none of its name.
class CutinCommand : public CustomCommand {
public:
    explicit CutinCommand(const AdvRow& row) : CustomCommand(row), name(row.Need("Arg1")) { row.Need("Arg2"); }

    Routine Act(Ref<AdvEngine> engine) override {
        StoryDemoManager& scene = Scene(engine);
        if (auto* const panel = scene.graphics->Find<StoryDemoCutinBase>(name))
            Do(scene, *panel);
        co_return;
    }

protected:
    virtual void Do(StoryDemoManager&, StoryDemoCutinBase&) {}

    static void ShowPicture(StoryDemoManager& scene, StoryDemoCutinImage& image, const std::string& label) {
        const AdvGraphic& graphic = scene.Graphic(label);
        if (graphic.fileType == "CharaCutin")
            return image.ShowPerson(graphic, scene.master->faces.at(std::size_t(graphic.faceNo)),
                                    scene.Painted(graphic.id));
        image.Show(graphic);
        Fit(scene, image);
    }
    static void Fit(const StoryDemoManager& scene, const StoryDemoCutinImage& image) {
        Transform& picture = image.CutinImage().GetTransform();
        picture.SetSize(Fitting(scene, picture.Size()));
    }
    /// What is wider than the screen leaves some room beside it.
    static Vector2 Fitting(const StoryDemoManager& scene, Vector2 size) {
        constexpr float ROOM = 20;
        const float screen = scene.graphics->GetTransform().Size().x;
        return size.x > screen ? size * ((screen - ROOM) / size.x) : size;
    }

    const std::string name;
};

/// The first picture brings the panel, too.
class CustomAdvCommandAddCutin : public CutinCommand {
public:
    using CutinCommand::CutinCommand;

    Routine Act(Ref<AdvEngine> engine) override {
        StoryDemoManager& scene = Scene(engine);
        const AdvGraphic& graphic = scene.Graphic(row.Get("Arg2"));
        const bool isNew = !scene.graphics->Find(name);
        if (isNew)
            scene.graphics->Draw(name, {.fileType = "Cutin"}, LAYER);
        auto* const panel = scene.graphics->Find<StoryDemoCutinBase>(name);
        if (!panel)
            co_return; // something else is called so
        StoryDemoCutinImage& image = *panel->cutinImages.at(std::size_t(row.Number("Arg3")));
        ShowPicture(scene, image, graphic.label);
        image.Arrange(graphic);
        if (graphic.fileType != "CharaCutin")
            Fit(scene, image);
        if (isNew) {
            const Vector2 size = graphic.maskSize.value_or(image.CutinImage().GetTransform().Size());
            panel->SetMaskSize(graphic.fileType == "CharaCutin" ? size : Fitting(scene, size));
            panel->frameImage->GetGameObject().SetActive(!graphic.id.starts_with(FRAMELESS));
        }
        if (const int columns = int(row.Number("Arg4")); columns > 0)
            panel->SetColumnNum(columns);
    }
};

class CustomAdvCommandSetCutinTexture : public CutinCommand {
    using CutinCommand::CutinCommand;
    void Do(StoryDemoManager& scene, StoryDemoCutinBase& panel) override {
        const std::string label = row.Get("Arg2");
        StoryDemoCutinImage& image = *panel.cutinImages.at(0);
        ShowPicture(scene, image, label);
        const Vector2 scale = scene.Graphic(label).localScale;
        image.CutinImage().GetTransform().localScale = row.Vector("Arg3", {scale.x, scale.y, 1});
    }
};

class CustomAdvCommandSetCutinParam : public CutinCommand {
    using CutinCommand::CutinCommand;
    void Do(StoryDemoManager&, StoryDemoCutinBase& panel) override {
        const std::string param = row.Get("Arg2"), value = row.Get("Arg4"), truth = ToLower(value);
        GridLayoutGroup& grid = *panel.gridLayoutGroup;
        if (param == "CellSize")
            panel.SetCellSize(ParseVector(value).Flat());
        else if (param == "Spacing")
            grid.spacing = ParseVector(value).Flat();
        else if (param == "Overlay") // all lie upon each other
            grid.spacing = -grid.cellSize;
        else if (param == "Anchor" && (truth == "true" || truth == "false"))
            panel.UpdateAnchors(truth == "true");
        else if (param == "Priority")
            panel.GetGameObject().Parent()->SetSiblingIndex(std::size_t(ParseVector(value).x));
        else if (param == "2Join")
            panel.Join2(ParseVector(value).Flat());
    }
};

/// Of the panel, or of a part of it: "letter-Mask".
class CustomAdvCommandPlayCutin : public CustomCommand {
public:
    explicit CustomAdvCommandPlayCutin(const AdvRow& row)
        : CustomCommand(row), animation(row.Need("Arg2")), ease(EnumNames<Ease>::Parse(row.Get("Arg5", "Linear"))),
          loop(EnumNames<TweenLoop>::Parse(row.Get("Arg6", "None"))) {
        const std::string target = row.Need("Arg1");
        const std::size_t dash = target.find('-');
        name = target.substr(0, dash);
        if (dash != std::string::npos)
            part = target.substr(dash + 1);
    }

    Routine Act(Ref<AdvEngine> engine) override {
        const Ref<StoryDemoCutinBase> panel = Scene(engine).graphics->Find<StoryDemoCutinBase>(name);
        if (!panel)
            co_return;
        panel->PlayAnimation(part, animation, row.Number("Arg3", 0.2f), row.Get("Arg4"), ease, loop);
        while (panel && panel->IsAnimation())
            co_yield NextFrame;
    }

private:
    std::string name, part = "Image";
    const std::string animation;
    const Ease ease;
    const TweenLoop loop;
};

}

void AddCutinCommands(CustomCommands& commands) {
    commands["CutinAdd"] = MakeCommand<CustomAdvCommandAddCutin>;
    commands["CutinParam"] = MakeCommand<CustomAdvCommandSetCutinParam>;
    commands["CutinPlay"] = MakeCommand<CustomAdvCommandPlayCutin>;
    commands["CutinTexture"] = MakeCommand<CustomAdvCommandSetCutinTexture>;
}
