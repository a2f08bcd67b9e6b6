#include "engine/sound/SoundDevice.hpp"

#include <SDL2/SDL.h>

#include <stdexcept>
#include <string>

SoundDevice::SoundDevice(Mixer& mixer) {
    SDL_AudioSpec wanted{};
    wanted.freq = MIX_RATE;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.userdata = &mixer;
    wanted.callback = [](void* user, Uint8* bytes, int size) {
        const std::size_t count = static_cast<std::size_t>(size) / sizeof(StereoSample);
        static_cast<Mixer*>(user)->Mix({reinterpret_cast<StereoSample*>(bytes), count});
    };
    const bool isReady = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
    id = isReady ? SDL_OpenAudioDevice(nullptr, false, &wanted, nullptr, 0) : 0;
    if (id == 0) {
        const std::string reason = SDL_GetError();
        if (isReady)
            SDL_QuitSubSystem(SDL_INIT_AUDIO);
        throw std::runtime_error("no sound device: " + reason);
    }
    SDL_PauseAudioDevice(id, false);
}

SoundDevice::~SoundDevice() {
    SDL_CloseAudioDevice(id);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}
