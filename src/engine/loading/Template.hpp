#pragma once

#include <string>

/// Names a template file, from which Instantiate makes objects whose root component is a T.
template <class T>
struct Template {
    std::string name;

    friend bool operator==(const Template&, const Template&) = default;
};
