#pragma once

/// Seconds of this frame for what belongs to a battle but to neither side; the engine's where none is fought.
float EffectSeconds();
