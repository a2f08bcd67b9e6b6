#include "graphics/stage/PrepareModels.hpp"

#include "assets/OnWorker.hpp"
#include "engine/Application.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/files/Content.hpp"
#include "engine/loading/Scenes.hpp"
#include "figures/Look.hpp"
#include "figures/places/Places.hpp"
#include "graphics/character/Looks.hpp"
#include "graphics/stage/ActionScripts.hpp"

#include <algorithm>
#include <deque>

void PrepareModel(const std::string& name, Callback onFinish) {
    if (!Application::Current().GetScenes().unpacksPicturesFirst)
        return onFinish();
    const std::string part = name.substr(0, name.find(' ')); // behind it stands the expression of a face
    OnWorker(
        part, [&renderer = Application::Current().GetRenderer(), name] { renderer.Meshes().Get(name); },
        std::move(onFinish));
}

Routine PrepareModels(std::vector<std::string> names) {
    std::deque<Answer> made;
    for (const std::string& name : names)
        PrepareModel(name, made.emplace_back().Hand());
    for (const Answer& answer : made)
        co_yield answer;
}

std::vector<std::string> PartsOf(const std::string& look) {
    if (!Looks()->Has(Look::SheetOf(look)))
        return {};
    return {look + "/face", look + "/hair", look + "/body", look + "/weapon"};
}

Routine PrepareModelsOf(const std::vector<ProductionCharacter>& actors, const std::string& stage) {
    const auto makesStray = [](const Asset<CharacterInitializer>& initializer) {
        return dynamic_cast<const GoAstray*>(initializer.Get().get()) != nullptr;
    };
    std::vector<std::string> names = stage.empty() ? std::vector<std::string>() : PartsOfStage(stage);
    for (const ProductionCharacter& actor : actors)
        if (actor.model) {
            const std::string& shape = actor.model->Name();
            const bool isStray = std::ranges::any_of(actor.initializers, makesStray);
            std::ranges::move(PartsOf(isStray ? Look::StrayOf(shape) : shape), std::back_inserter(names));
        }
    return PrepareModels(std::move(names));
}
