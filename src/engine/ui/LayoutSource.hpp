#pragma once

enum class Axis { Horizontal, Vertical };

/// How much room something wants along an axis. Flexible parts share what is left over.
struct LayoutSize {
    float min = 0, preferred = 0, flexible = 0;
};

/// A component that says how much room its object wants: a text, an image, a layout group.
class LayoutSource {
public:
    virtual ~LayoutSource() = default;

    /// The height may depend on the width that the object has by then.
    virtual LayoutSize WantedSize(Axis axis) const = 0;
};
