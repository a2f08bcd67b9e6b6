#pragma once

#include <string>

class Animator;

/// The state that plays goes over into this one, which has played for so many seconds already. Its own length counts,
/// as the controller that the animator names has it.
void CrossFadeInFixedTime(Animator& animator, const std::string& stateName, float seconds, int layer,
                          float startingTime);
