#pragma once

class GameObject;

/// Whether a worker still unpacks a picture below an object. Those that wait for one all begin with the first call.
bool IsUnpacking(const GameObject& object, bool withHidden = false);
