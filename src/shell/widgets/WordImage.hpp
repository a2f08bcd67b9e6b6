#pragma once

#include "engine/ui/Image.hpp"

/// A picture with words in it, in the player's language. Nothing is drawn for a word that has none.
class WordImage : public Image {
public:
    std::string word; // its name among those pictures, such as "cmn_txtNew"; those of battles come last
    FIELDS_OF(Image, word)

    void OnEnable() override { UpdateLanguage(); }
    void SetWord(const std::string& newWord);
    void UpdateLanguage();

protected:
    void FillMesh(Mesh& mesh) const override {
        if (!sprite.empty())
            Image::FillMesh(mesh);
    }
};
