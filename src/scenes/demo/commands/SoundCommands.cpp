#include "engine/text/ParseNumber.hpp"
#include "scenes/demo/commands/CustomCommands.hpp"
#include "shell/chrome/GeneralRoot.hpp"

#include <stdexcept>

namespace {

constexpr std::uint32_t ALL = 0, MUSIC = 1; // custom ids

class CustomAdvCommandPlaySound : public CustomCommand {
public:
    explicit CustomAdvCommandPlaySound(const AdvRow& row)
        : CustomCommand(row), label(row.Need("Arg1")),
          id(row.Get("Arg2").empty() ? SoundPlayer::NO_CUSTOM_ID : ParseNumber<std::uint32_t>(row.Get("Arg2"))) {}

    Routine Act(Ref<AdvEngine> engine) override {
        AdvSounds& sounds = *Scene(engine).sounds;
        const AdvSound* const sound = FindSetting(sounds.settings, label);
        if (!sound)
            co_return;
        const bool isMusic = sound->type == AdvSound::Type::Bgm;
        sounds.Play(isMusic ? AdvSounds::BGM : AdvSounds::SE, *sound, false, id);
        if (isMusic)
            engine->param["play_bgm"] = 1;
    }

private:
    const std::string label;
    const std::uint32_t id; // by which it can be stopped
};

/// Another cue of the label's sheet.
class CustomAdvCommandPlaySoundEffect : public CustomCommand {
public:
    explicit CustomAdvCommandPlaySoundEffect(const AdvRow& row) : CustomCommand(row), label(row.Need("Arg1")) {
        row.Need("Arg2");
    }

    Routine Act(Ref<AdvEngine> engine) override {
        AdvSounds& sounds = *Scene(engine).sounds;
        const AdvSound* const sound = FindSetting(sounds.settings, label);
        if (!sound)
            co_return;
        AdvSound other = *sound;
        other.cueId = int(row.Number("Arg2"));
        sounds.Play(AdvSounds::SE, other, sound->type == AdvSound::Type::Voice);
    }

private:
    const std::string label;
};

class CustomAdvCommandStopSound : public CustomCommand {
public:
    using CustomCommand::CustomCommand;

    Routine Act(Ref<AdvEngine> engine) override {
        AdvSounds& sounds = *Scene(engine).sounds;
        const auto id = std::uint32_t(row.Number("Arg2", ALL));
        if (id == ALL)
            sounds.StopAll();
        else
            sounds.StopCustomId(id);
        if (id == ALL || id == MUSIC)
            engine->param["play_bgm"] = 0;
        co_return;
    }
};

/// The game's own music is silent until the end of the scene, which lets it go on.
class CustomAdvCommandPauseSoundPlayer : public CustomCommand {
public:
    explicit CustomAdvCommandPauseSoundPlayer(const AdvRow& row)
        : CustomCommand(row), isPaused(row.Need("Arg1") == "true") {}

    Routine Act(Ref<AdvEngine> engine) override {
        if (isPaused && !Scene(engine).IsSet("pause_soundplayer")) {
            GeneralRoot::Instance()->PauseBgm();
            engine->param["pause_soundplayer"] = true;
        }
        co_return;
    }

private:
    const bool isPaused;
};

}

void AddSoundCommands(CustomCommands& commands) {
    commands["PauseSoundPlayer"] = MakeCommand<CustomAdvCommandPauseSoundPlayer>;
    commands["PlaySound"] = MakeCommand<CustomAdvCommandPlaySound>;
    commands["PlaySoundEffect"] = MakeCommand<CustomAdvCommandPlaySoundEffect>;
    commands["StopSound"] = MakeCommand<CustomAdvCommandStopSound>;
}
