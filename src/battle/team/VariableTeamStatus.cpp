#include "battle/team/VariableTeamStatus.hpp"

#include <algorithm>

VariableTeamStatus::VariableTeamStatus(std::vector<CosmoType> cosmoLibrary, std::int32_t supplyCosmo)
    : cosmoLibrary(std::move(cosmoLibrary)),
      cosmoLibraryHoldIndices(std::size_t(std::clamp(supplyCosmo, 1, cosmoMax)), -1) {}

void VariableTeamStatus::ResetCosmoLibrary(std::vector<CosmoType> library, NextCosmoSelectingMethod method) {
    cosmoLibrary = std::move(library);
    std::ranges::fill(cosmoLibraryHoldIndices, -1);
    cosmoLibraryNextIndex = -1;
    nextCosmoSelectingMethod = method;
}

std::int32_t VariableTeamStatus::CosmoByType(CosmoType type) const {
    return std::size_t(type) < cosmo.size() ? cosmo[std::size_t(type)] : 0;
}

void VariableTeamStatus::SetCosmo(CosmoType type, std::int32_t value) {
    if (std::size_t(type) < cosmo.size())
        cosmo[std::size_t(type)] = std::clamp(value, 0, cosmoMax);
}

bool VariableTeamStatus::IsCosmoMax() const {
    return std::ranges::max(cosmo) == cosmoMax;
}

void VariableTeamStatus::SetDecideInput(const ReservedInfo& command, bool isFirst) {
    decideCommandType = command.commandType;
    decideCosmoType = IsInvolvedCosmoType(command.commandType) ? command.Skill() : CosmoType::A;
    decideCosmo = IsConsumeCosmo(command.commandType) ? command.Cosmos() : 0;
    isFirstAttack = isFirst;
    timeupThroughCount = command.IsThrough(CommandThroughCause::TimeUp) ? timeupThroughCount + 1 : 0;
}
