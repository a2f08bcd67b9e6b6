#pragma once

#include <map>
#include <string>

class Content;

using Texts = std::map<std::string, std::string>; // by their ids

/// The texts of one language. They are written side by side with the other languages, in the content's folder `texts`:
/// a file for each beginning of ids, such as "TIT".
Texts ReadTexts(const Content& content, const std::string& language, const std::string& beginning);
