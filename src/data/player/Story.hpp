#pragma once

namespace Mirror {

/// How far the player is in the story and in the trainings.
class Story {};

}
