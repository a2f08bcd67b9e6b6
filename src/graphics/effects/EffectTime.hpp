#pragma once

/// Seconds of this frame for what belongs to a battle but to neither side, or to a film; else the engine's.
float EffectSeconds();
