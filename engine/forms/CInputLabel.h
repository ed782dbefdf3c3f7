#pragma once

#include "engine/model/BaseLabel.h"

namespace engine {

// An "input" tag: a control of a form.
class CInputLabel : public BaseLabel {
public:
    enum class ControlType { None, Text, CheckBox, Radio, Button, Submit };

    CInputLabel(int startIndex, SharedAttributes attributes)
        : BaseLabel(TagKind::Input, startIndex, std::move(attributes)) {}

    ControlType getControlType() const;
    // Controls of the same name answer the same question.
    std::string getName() const { return valueOf("name"); }
    std::string getValue() const { return valueOf("value"); }
    // The script that a press runs.
    std::string getOnClick() const { return valueOf("onclick"); }
    bool isCheckedAtFirst() const;

private:
    std::string valueOf(std::string_view attribute) const;
};

}
