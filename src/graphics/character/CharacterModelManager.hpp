#pragma once

#include "assets/data/ModelOrderData.hpp"
#include "engine/core/Component.hpp"
#include "engine/core/Event.hpp"
#include "engine/drawing/Material.hpp"
#include "graphics/character/Spring.hpp"
#include "graphics/effects/WindEffector.hpp"
#include "orvel/KeyPayloads.hpp"

#include <array>
#include <functional>

class MeshRenderer;

/// Assembles a character's body from the parts of all its forms, and shows one part of each group. Hair and cloth
/// follow the body by themselves, in the character's own time.
class CharacterModelManager : public Component, public IWindEffectListener {
public:
    enum Group : int { Face, Hair, Body, Accesory1, Accesory2, Group_Num };
    FIELDS()

    /// Builds every part of every form, and shows the first one of each group of the first form. Calls for a part or a
    /// form that doesn't exist change nothing.
    void Initialize(const ModelOrderData& modelOrder);

    bool isVisible() const { return isVisibleCache; }
    void SetVisible(bool value);
    void SetVisibleByTag(ModelTag tag, bool visible);

    // Which part of a group is shown. By name all whose name contains it are, and the last of them counts as active.
    void SwitchSecondaryModel(Group group, int index);
    void SwitchSecondaryModel(Group group, const std::string& name);
    void SwitchSecondaryModelToDefault(Group group) { SwitchSecondaryModel(group, 0); }
    /// Accessories are objects within the body.
    void SwitchSecondaryModel_Accesory(Group group, int index, bool enable);
    void SwitchSecondaryModelToDefault_Accesory(Group group);
    /// The other parts go over to the new body, whose animation goes on where the old one's was.
    void SwitchBodyModel(int index, bool andRemove = false);
    void SwitchForm(int index);

    int formCount() const { return int(forms.size()); }
    int currentFormIndex() const { return currentForm; }
    int GetModelCount(int formIndex, Group group) const;
    /// Hidden until it is switched to. Returns its index, -1 without such a form.
    int AddModel(int formIndex, const Template<GameObject>& model, int attachNode, Group group);
    void RemoveModel(int formIndex, Group group, int index);
    bool IsEnableNormalCameraGlare() const;

    /// Seconds of the character's own time in this frame.
    void SetDeltaTimeDelegate(std::function<float()> value) { getDeltaTime = std::move(value); }
    void SetSwayAnimation(bool enable, Group group);
    Vector3 GetWindEffectListenerPosition() const override { return GetTransform().Position(); }
    void ReceiveWindEffect(Vector3 direction, float power) override { wind = direction * power; }

    /// From a toe to the head, as the character stands now; 0 without a body.
    float CalcRoughBodySize() const;
    /// As it was when the model was built.
    float GetRoughBodySize() const { return bodySize; }
    std::vector<MeshRenderer*> ActiveRenderers() const;

    // What light does to the character, in all its forms. Switched off, each material is again as it was made.
    void SetMaterialShaderAmbientColor(Color ambientColor, bool isEnable);
    void SetMaterialShaderAuraMask(Color auraMaskColor, bool isEnable); // black: the aura filter leaves it alone
    void SetMaterialShaderGlare_Cloth(bool isEnable);
    /// Of cloth and metal, or of skin and hair.
    void SetMaterialShaderParams(const Orvel::Material& material, bool isEnable);
    /// What an action has done to its colours, its hair and its clothes is over.
    void SetDefaultMaterial();

    Event onNewBody;         // whoever follows its nodes looks for them anew
    bool isStriving = false; // for a blow: a weapon that it holds still trembles, and the air moves

    void LateUpdate() override;

private:
    /// Follows a part like a weight on a spring.
    struct Sway {
        Vector3 lastPlace;
        Spring<Vector3> offset;
        bool isOn = true, hasLastPlace = false;

        void Follow(Vector3 place, Vector3 blown, float seconds);
    };
    struct Part {
        Ref<GameObject> instance; // absent when there is no template, or it was removed
        std::string name;
        ModelTag tag = ModelTag::None;
        int attachNode = CharacterNode::Null;
        std::vector<Ref<MeshRenderer>> renderers;
        Sway sway;

        void SetVisible(bool visible);
    };
    struct Form {
        std::array<std::vector<Part>, Group_Num> parts;
        bool normalCameraGlare = false;
    };
    using IsWanted = std::function<bool(const Part& part, int index)>;

    void BuildList(Form& form, Group group, const Asset<ModelListData>& list);
    Part BuildPart(const Template<GameObject>& model, int attachNode, Group group, ModelTag tag);
    void FindAccessories(Form& form, Group group, const Asset<ModelListData>& list);
    void Select(Group group, const IsWanted& isWanted);
    Form* CurrentForm() { return currentForm < formCount() ? &forms[std::size_t(currentForm)] : nullptr; }
    Part* FindPart(int formIndex, Group group, int index);
    Part* ActivePart(Group group) { return FindPart(currentForm, group, activeParts[group]); }
    GameObject* FindAttachNode(int attachNode);
    Vector3 Breeze(float late) const;
    /// In the materials that have these properties. Switched off, they get back their own values.
    void SetMaterials(const ShaderValues& values, bool isEnable,
                      const std::function<bool(const Material&)>& isWanted = {});

    std::vector<Form> forms;
    int currentForm = 0;
    std::array<int, Group_Num> activeParts{-1, -1, -1, -1, -1}; // of the current form, shown or hidden
    std::array<int, Group_Num> modelIndexs{};                   // selected last; another form shows the same ones
    std::array<std::vector<Ref<GameObject>>, Group_Num> accessories;
    std::function<float()> getDeltaTime;
    Vector3 wind;
    float time = 0;    // for which a light breeze has blown around it
    float draught = 0; // from its own blows, up to 1
    float bodySize = 0;
    bool isVisibleCache = true;
};
