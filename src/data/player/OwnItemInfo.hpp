#pragma once

namespace Mirror {

/// Everything the player owns except characters.
class OwnItemInfo {};

}
