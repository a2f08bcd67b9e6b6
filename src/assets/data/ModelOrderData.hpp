#pragma once

#include "engine/assets/DataAsset.hpp"
#include "engine/core/GameObject.hpp"
#include "engine/loading/Template.hpp"
#include "figures/model/CharacterNode.hpp"

#include <cstdint>
#include <string>
#include <vector>

/// What a part of a model is shown and hidden by, beside its group.
enum class ModelTag : std::int32_t { None, Type_1, Type_2 };

/// Models of one kind, such as all the hair that a character can wear. All hang on one node.
class ModelListData : public DataAsset {
public:
    std::vector<std::string> models; // files in "templates/"
    std::int32_t attachNode = CharacterNode::Null;
    ModelTag Tag = ModelTag::None;
    FIELDS(models, attachNode, Tag)

    virtual std::size_t length() const { return models.size(); }
    /// Without a name when there is none at this place.
    virtual Template<GameObject> GetModelPrefab(std::size_t index) const {
        return {index < models.size() ? models[index] : ""};
    }
    virtual int GetAttachNode(std::size_t) const { return attachNode; }
    virtual ModelTag GetModelTag(std::size_t) const { return Tag; }
};

/// Each model has tables of colours, and all hang on the character itself.
class ModelListWithColorData : public ModelListData {
public:
    struct SModel {
        std::string model;
        std::vector<std::string> colorTableTextures; // pictures
        FIELDS(model, colorTableTextures)
    };

    std::vector<SModel> modelsWithColor;
    FIELDS_OF(ModelListData, modelsWithColor)

    std::size_t length() const override { return modelsWithColor.size(); }
    Template<GameObject> GetModelPrefab(std::size_t index) const override { return {At(index).model}; }
    int GetAttachNode(std::size_t) const override { return CharacterNode::Null; }
    std::vector<std::string> GetColorTableTextures(std::size_t index) const { return At(index).colorTableTextures; }

private:
    SModel At(std::size_t index) const { return index < modelsWithColor.size() ? modelsWithColor[index] : SModel(); }
};

/// Each model has a node and a tag of its own.
class MultiNodeModelListData : public ModelListData {
public:
    struct SModel {
        std::string model;
        std::int32_t attachNode = CharacterNode::Null;
        ModelTag tag = ModelTag::None;
        FIELDS(model, attachNode, tag)
    };

    std::vector<SModel> modelsWithNode;
    FIELDS_OF(ModelListData, modelsWithNode)

    std::size_t length() const override { return modelsWithNode.size(); }
    Template<GameObject> GetModelPrefab(std::size_t index) const override { return {At(index).model}; }
    int GetAttachNode(std::size_t index) const override { return At(index).attachNode; }
    ModelTag GetModelTag(std::size_t index) const override { return At(index).tag; }

private:
    SModel At(std::size_t index) const { return index < modelsWithNode.size() ? modelsWithNode[index] : SModel(); }
};

/// The form that a character has taken, as its actions ask for it.
enum class FormCondition : std::int32_t {
    Normal,
    Form_1,
    Form_2,
    Form_3,
    Form_4,
    Form_5,
    Form_6,
    Form_7,
    Form_8,
    Form_9
};

/// All that a character's body can be made of, form by form, and what moves it.
class ModelOrderData : public DataAsset {
public:
    struct FormModelOrder {
        Asset<ModelListData> hairModelList, faceModelList, bodyModelList, accesory1ModelList, accesory2ModelList;
        FormCondition formCondition = FormCondition::Normal;
        bool NormalCameraGlare = false;
        FIELDS(hairModelList, faceModelList, bodyModelList, accesory1ModelList, accesory2ModelList, formCondition,
               NormalCameraGlare)
    };

    std::vector<FormModelOrder> formModelOrder;
    std::string animatorController; // as an Animator names it
    FIELDS(formModelOrder, animatorController)

    /// The condition of each form.
    std::vector<std::int32_t> Forms() const {
        std::vector<std::int32_t> forms;
        for (const FormModelOrder& order : formModelOrder)
            forms.push_back(std::int32_t(order.formCondition));
        return forms;
    }
};
