#include "program/Walk.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageExtension.hpp"
#include "devtools/DebugTop.hpp"
#include "devtools/PictureTour.hpp"
#include "program/RareDays.hpp"
#include "scenes/home/Home.hpp"

#include <cstdio>

namespace {

/// A new player's first day, on a device of its own.
void MeetNewPlayer(const Content& content, const Hosts& hosts, Arguments arguments, TourAlbum& album) {
    arguments.isNew = true;
    if (arguments.language == Language::None)
        arguments.language = LanguageExtension::OfCulture(Machine::Culture());
    arguments.saves += "/new-player";
    Client client(content, arguments);
    client.Begin(hosts, arguments);
    PictureTour(client.application, album).Enter();
}

}

void TakePictures(const Content& content, const Hosts& hosts, const Arguments& arguments) {
    TourAlbum album("pictures");
    if (hosts.local && arguments.scene.empty() && !arguments.isNew)
        MeetNewPlayer(content, hosts, arguments, album);
    Client client(content, arguments);
    PictureTour tour(client.application, album);
    client.Begin(hosts, arguments);
    if (!arguments.scene.empty()) {
        tour.Show(arguments.scene);
        return;
    }
    std::optional<RareDays> days;
    if (hosts.local && !arguments.isNew) {
        days.emplace(tour, hosts.local->game.world, hosts.local->data, Saves().userData.Uid());
        days->Begin();
    }
    tour.Enter();
    tour.PlayStory();
    if (days)
        days->LiveThrough();
    tour.Explore(Home::TAG);
    tour.Explore(DebugTop::TAG);
    for (const std::string& scene : album.Missing(arguments.content))
        std::printf("There is no picture of %s\n", scene.c_str());
}
