#include "requests/RequestTypes.hpp"

#include "engine/loading/SceneFiller.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/NetworkConfig.hpp"

void AddRequestTypes(TypeTable& types) {
    types.Add<ClientRequest, NetworkConfig>();
}
