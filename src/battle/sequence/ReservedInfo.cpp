#include "battle/sequence/ReservedInfo.hpp"

#include "battle/team/VariableTeamStatus.hpp"
#include "rules/battle/CharacterMasterProxy.hpp"

bool ReservedInfo::IsSpecialSkill(const CharacterMasterProxy& chara) const {
    return commandType == CommandType::ChargeSkill && Cosmos() >= VariableTeamStatus::cosmoMax && !chara.IsWarrior();
}
