#pragma once

#include "engine/core/Routine.hpp"

#include <string>

/// Tells the engine which cue sheets there are.
class CueSheetWrapper {
public:
    /// Unless there is one of that name. A sheet that comes with the app is found by its name alone: of the paths only
    /// counts whether there is one for the wave bank. An empty one means that the sheet has none.
    static void RegisterCueSheet(const std::string& cueSheetName, const std::string& cueSheetPath,
                                 const std::string& awbPath, bool isStreamingAsset);
    /// The same for one on the device, which a worker reads.
    static Routine LoadCueSheet(std::string cueSheetName, std::string cueSheetPath, std::string awbPath);
    /// A worker prepares the music of a sheet that is there, in a copy that then takes the sheet's place.
    static Routine PrepareMusic(std::string cueSheetName);
    /// Where the waves of a music lie, by the name of its sheet.
    static std::string BankOf(const std::string& cueSheetName) { return cueSheetName + "_awb"; }
    static void UnregisterCueSheet(const std::string& cueSheetName);
};
