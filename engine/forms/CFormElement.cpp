/*
 * Makes the page elements for a form's inputs and carries out what they do when used. An element
 * reaches its input and its form through its tag label, and its neighbours through the element
 * list, in which the form's start and end index mark its part. Without a form or an input,
 * choosing a radio button affects no other and pressing a button gives no results.
 */
#include "engine/forms/CFormElement.h"

#include "engine/book/Settings.h"
#include "engine/css/CSSStyle.h"
#include "engine/forms/CInputLabel.h"
#include "engine/forms/QuizForm.h"
#include "engine/text/Paths.h"

#include <cmath>

namespace engine {

namespace {

constexpr float TextColumns = 4;

std::string iconPath(const char* fileName) {
    return Settings::getInstance().getResourceFolder() + "/FormIcon/" + fileName;
}

}

// Null for an input that has no control. Boxes and radio buttons start as the markup says.
std::unique_ptr<CFormElement> CFormElement::make(const CInputLabel& input) {
    using enum CInputLabel::ControlType;
    auto makeChoice = [&input](std::unique_ptr<CChoiceElement> choice) {
        choice->setChecked(input.isCheckedAtFirst());
        return choice;
    };
    switch (input.getControlType()) {
    case Text:
        return std::make_unique<CTextInputElement>(input.getValue());
    case CheckBox:
        return makeChoice(std::make_unique<CCheckBoxInputElement>());
    case Radio:
        return makeChoice(std::make_unique<CRadioInputElement>());
    case Button:
        return std::make_unique<CButtonInputElement>(ElementType::ButtonInput);
    case Submit:
        return std::make_unique<CButtonInputElement>(ElementType::SubmitInput);
    case None:
        break;
    }
    return nullptr;
}

const CInputLabel* CFormElement::getInput() const {
    const BaseLabel* tag = getTagLabel();
    // The kind is checked first because static_cast wouldn't notice a different label.
    return tag && tag->getKind() == TagKind::Input ? static_cast<const CInputLabel*>(tag) : nullptr;
}

BaseLabel* CFormElement::getForm() const {
    // Begins at the element's own tag and goes outwards, so the innermost form counts.
    for (BaseLabel* tag = getTagLabel(); tag; tag = tag->getParent())
        if (tag->getKind() == TagKind::Form) return tag;
    return nullptr;
}

int CTextInputElement::getPreferredWidth(float room, float characterWidth) const {
    const BaseLabel* tag = getTagLabel();
    const CSSStyle* style = tag ? tag->getComputedStyle() : nullptr;
    float width = style ? style->getWidth(room) : 0;
    // A width of about 0 counts as none given: with characters of 16 pixels the field is then 64
    // wide.
    return static_cast<int>(std::abs(width) > 0.001f ? width : TextColumns * characterWidth);
}

std::string CCheckBoxInputElement::getIconPath() const {
    return iconPath(isChecked() ? "checkbox.png" : "checkbox-unchecked.png");
}

std::string CRadioInputElement::getIconPath() const {
    return iconPath(isChecked() ? "icon_circle-slelected.png" : "icon_circle-empty.png");
}

// The list must be the one that the form's indices refer to.
void CRadioInputElement::choose(const ElementList& elements) {
    setChecked(true);
    const BaseLabel* form = getForm();
    const CInputLabel* input = getInput();
    if (!form || !input) return;
    // The end index is included, and is cut to the list's last element; an empty list gives -1.
    int last = std::min(form->getEndIndex(), static_cast<int>(elements.size()) - 1);
    for (int i = form->getStartIndex(); i <= last; ++i) {
        // Places in the list may be null. The type must be checked before the cast below.
        if (!elements[i] || elements[i] == this || elements[i]->getType() != ElementType::RadioInput)
            continue;
        auto* other = static_cast<CRadioInputElement*>(elements[i]);
        const CInputLabel* otherInput = other->getInput();
        // Buttons of one name in one form are a group, of which one at most stays checked.
        if (otherInput && otherInput->getName() == input->getName()) other->setChecked(false);
    }
}

std::string CButtonInputElement::getIconPath() const { return iconPath("button.png"); }

std::vector<CFormFieldResult> CButtonInputElement::press(const ElementList& elements,
                                                         const std::string& documentScript) const {
    const BaseLabel* form = getForm();
    const CInputLabel* input = getInput();
    if (!form || !input) return {};
    // The document's script goes first, so that the click's script can use what it defines.
    return evaluateForm(*form, elements, documentScript + input->getOnClick());
}

}
