/*
 * Reads an input tag's attributes for the forms code, with a missing one counting as empty text.
 */
#include "engine/forms/CInputLabel.h"

#include "engine/text/Strings.h"

namespace engine {

std::string CInputLabel::valueOf(std::string_view attribute) const {
    const std::string* value = getAttributes()->find(attribute);
    return value ? *value : std::string();
}

// Compared exactly, so "Radio" gives None, whereas the test for "checked" below ignores case.
CInputLabel::ControlType CInputLabel::getControlType() const {
    std::string type = valueOf("type");
    if (type == "text") return ControlType::Text;
    if (type == "checkbox") return ControlType::CheckBox;
    if (type == "radio") return ControlType::Radio;
    if (type == "button") return ControlType::Button;
    if (type == "submit") return ControlType::Submit;
    return ControlType::None;
}

bool CInputLabel::isCheckedAtFirst() const { return equalsIgnoreCase(valueOf("checked"), "checked"); }

}
