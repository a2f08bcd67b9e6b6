#pragma once

#include <cstdint>
#include <map>
#include <string>

/// What the design tables say of stages.
struct StageNames {
    static std::string GetAssetNameFromId(std::int32_t id);          // empty: there is none
    static std::int32_t GetIdFromAssetName(const std::string& name); // -1: there is none
    static std::int32_t GetRandomStageId();                          // 0 when none may be shown
    static std::map<std::int32_t, std::string> GetStageList(bool isShowOnly);
};
