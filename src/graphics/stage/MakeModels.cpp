#include "graphics/stage/MakeModels.hpp"

#include "assets/OnWorker.hpp"
#include "engine/Application.hpp"
#include "engine/core/Content.hpp"
#include "engine/core/Scenes.hpp"
#include "engine/drawing/Renderer.hpp"

#include <algorithm>
#include <deque>

void MakeModel(const std::string& name, Callback onFinish) {
    if (!Application::Current().GetScenes().unpacksPicturesFirst)
        return onFinish();
    const std::string part = name.substr(0, name.find(' ')); // behind it stands the expression of a face
    OnWorker(
        part, [&renderer = Application::Current().GetRenderer(), name] { renderer.Meshes().Get(name); },
        std::move(onFinish));
}

Routine MakeModels(std::vector<std::string> names) {
    std::deque<Answer> made;
    for (const std::string& name : names)
        MakeModel(name, made.emplace_back().Hand());
    for (const Answer& answer : made)
        co_yield answer;
}

std::vector<std::string> PartsOf(const std::string& look) {
    if (!Application::Current().GetScenes().GetContent().Has("characters/" + look + ".json"))
        return {};
    return {look + "/face", look + "/hair", look + "/body", look + "/weapon"};
}

Routine MakeModelsOf(const std::vector<ProductionCharacter>& actors) {
    std::vector<std::string> names;
    for (const ProductionCharacter& actor : actors)
        if (actor.model)
            std::ranges::move(PartsOf(actor.model->Name()), std::back_inserter(names));
    return MakeModels(std::move(names));
}
