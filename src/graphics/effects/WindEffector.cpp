#include "graphics/effects/WindEffector.hpp"

#include <algorithm>

void WindEffector::AddListener(IWindEffectListener& listener) {
    if (std::ranges::find(listeners, &listener) == listeners.end())
        listeners.push_back(&listener);
}

void WindEffector::Set(const SWindSetting& setting) {
    for (IWindEffectListener* const listener : listeners)
        listener->ReceiveWindEffect(setting.type == SWindSetting::WindType::Linear
                                        ? setting.direction
                                        : listener->GetWindEffectListenerPosition() - setting.position,
                                    std::max(setting.power, 0.0f));
}
