#pragma once

/// A component that says how much room its object wants: a text, an image, a layout group.
class LayoutSource {
public:
    virtual ~LayoutSource() = default;

    virtual float MinWidth() const { return 0; }
    virtual float MinHeight() const { return 0; }
    virtual float PreferredWidth() const = 0;
    /// At the object's present width.
    virtual float PreferredHeight() const = 0;
};
