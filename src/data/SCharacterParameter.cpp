#include "data/SCharacterParameter.hpp"

#include "engine/format/Format.hpp"

std::string SCharacterParameter::ToString() const {
    return Format("health:{0} strike_atk:{1} shot_atk:{2} strike_def:{3} shot_def:{4} luck:{5} level_max:{6} "
                  "total_power:{7} attribute:{8}",
                  {health, strike_atk, shot_atk, strike_def, shot_def, luck, level_max, total_power, attribute});
}
