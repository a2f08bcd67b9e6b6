#pragma once

#include "shell/chrome/GeneralRoot.hpp"

/// A battle can be shown without the general interface, and then has no such sounds.
inline void PlaySound(SystemSound sound) {
    if (GeneralRoot::IsExist())
        GeneralRoot::Instance()->PlaySe(sound);
}
