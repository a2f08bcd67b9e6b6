#pragma once

#include "engine/core/Rows.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// A line of a list of help.
class HelpListNode : public Component {
public:
    Ref<ButtonExpansion> button;
    Ref<TextExpansion> Title;
    FIELDS(button, Title)
};

/// What both lists have in common: lines that lead on.
class HelpList : public SceneBase {
public:
    Ref<ScrollRect> view;
    Ref<HelpListNode> node; // the others are copies
    FIELDS_OF(SceneBase, view, node)

    void BeforeLoad(Callback loadEvent) override;

protected:
    struct Line {
        std::string title;
        Callback open;
    };
    virtual std::vector<Line> Lines() = 0;

private:
    Rows<HelpListNode> nodes;
};

/// The chapters of the help.
class HelpListFirst : public HelpList {
public:
    static constexpr const char* TAG = "HelpListFirst";

protected:
    std::vector<Line> Lines() override;
};

/// The pages of a chapter.
class HelpListSecond : public HelpList {
public:
    static constexpr const char* TAG = "HelpListSecond";

    using SceneBase::Setting;
    void Setting(std::int32_t helpTypeId) { mHelpTypeId = helpTypeId; }

protected:
    std::vector<Line> Lines() override;

private:
    std::int32_t mHelpTypeId = -1;
};
