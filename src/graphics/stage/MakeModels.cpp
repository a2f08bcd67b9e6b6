#include "graphics/stage/MakeModels.hpp"

#include "assets/OnWorker.hpp"
#include "engine/Application.hpp"
#include "engine/core/Content.hpp"
#include "engine/core/Scenes.hpp"
#include "engine/drawing/Renderer.hpp"

#include <deque>

Routine MakeModels(std::vector<std::string> names) {
    if (!Application::Current().GetScenes().unpacksPicturesFirst)
        co_return;
    std::deque<Answer> made;
    for (const std::string& name : names)
        OnWorker(
            name, [&renderer = Application::Current().GetRenderer(), name] { renderer.Meshes().Get(name); },
            made.emplace_back().Hand());
    for (const Answer& answer : made)
        co_yield answer;
}

Routine MakeModelsOf(const std::vector<ProductionCharacter>& actors) {
    std::vector<std::string> names;
    for (const ProductionCharacter& actor : actors) {
        const std::string look = actor.model ? actor.model->Name() : "";
        if (Application::Current().GetScenes().GetContent().Has("characters/" + look + ".json")) // things have none
            for (const char* const part : {"/face", "/hair", "/body", "/weapon"})
                names.push_back(look + part);
    }
    return MakeModels(std::move(names));
}
