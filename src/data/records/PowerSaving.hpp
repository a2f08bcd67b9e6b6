#pragma once

/// Save shows half as many frames.
enum class PowerSaving { Save, Performance };
