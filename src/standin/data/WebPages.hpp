#pragma once

namespace StandIn {

class DataServer;
class World;

/// The pages of the outside services that a new player meets: where he proves to be one, where he signs in, and what
/// country he is in. Everybody who has linked a game is offered there, and one who hasn't.
///
///     human-check    region.json    sign-in
void ServeWebPages(DataServer& server, World& world);

}
