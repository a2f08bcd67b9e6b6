#include "figures/places/Places.hpp"

#include "figures/places/Sky.hpp"

#include <map>
#include <stdexcept>

Place FindPlace(const std::string& name) {
    static const std::map<std::string, Place (*)()> PLACES{
        {"meadow", Meadow}, {"harbour", Harbour}, {"mill", IdleMill}, {"summit", Summit}, {"threshing", ThreshingFloor},
        {"yard", Yard},     {"vane", Vane},       {"pier", Pier},     {"bakery", Bakery},
    };
    const auto found = PLACES.find(name);
    if (found == PLACES.end())
        throw std::runtime_error("there is no place " + name);
    return found->second();
}

std::shared_ptr<const SpaceMesh> MakeStage(const StageLook& look, const std::string& part) {
    const Place place = FindPlace(look.place);
    Site site(look, place.lamps);
    if (part.empty()) {
        place.ground(site);
        site.Complete();
    } else if (part == "distance") {
        place.distance(site);
        AddSky(site);
    } else if (part == "air")
        place.air(site);
    else if (part == "lights") {
        place.lights(site);
        for (const Lamp& lamp : place.lamps)
            AddSpark(
                site,
                {lamp.at, lamp.reach * 0.28f, {lamp.color.r * 0.45f, lamp.color.g * 0.4f, lamp.color.b * 0.35f, 0.5f}});
    } else
        return nullptr;
    return site.mesh.Finish();
}

std::vector<std::string> PartsOfStage(const std::string& stage) {
    const std::string name = "stages/" + stage;
    return {name, name + "/distance", name + "/air", name + "/lights"};
}
