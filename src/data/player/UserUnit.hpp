#pragma once

namespace Mirror {

/// The characters that the player owns, and his avatar.
class UserUnit {};

}
