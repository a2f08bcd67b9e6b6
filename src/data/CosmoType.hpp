#pragma once

/// The kinds of cosmos. Each pays for the charge skill of the same letter.
enum class CosmoType { A, B, C, None };
