#pragma once

#include "engine/model/BaseElement.h"
#include "engine/model/CFormFieldResult.h"

#include <atomic>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class CInputLabel;

// A control of a form in the text.
class CFormElement : public ObjectElement {
public:
    // The control that an "input" tag makes; null when its type is none that books can use.
    static std::unique_ptr<CFormElement> make(const CInputLabel& input);

    // The picture file that stands for the control; empty for a text field, which has none.
    virtual std::string getIconPath() const { return {}; }
    // The form around the control; null outside of any.
    BaseLabel* getForm() const;
    // The "input" tag.
    const CInputLabel* getInput() const;

protected:
    using ObjectElement::ObjectElement;
};

class CTextInputElement : public CFormElement {
public:
    explicit CTextInputElement(std::string value = {})
        : CFormElement(ElementType::TextInput), value(std::move(value)) {}

    const std::string& getValue() const { return value; }
    void setValue(std::string text) { value = std::move(text); }
    int getPreferredWidth(float room, float characterWidth) const;

private:
    std::string value;
};

// A check box or a radio button.
class CChoiceElement : public CFormElement {
public:
    bool isChecked() const { return checked; }
    void setChecked(bool value) { checked = value; }

protected:
    using CFormElement::CFormElement;

private:
    std::atomic<bool> checked = false; // a tap changes it while other threads draw
};

class CCheckBoxInputElement : public CChoiceElement {
public:
    CCheckBoxInputElement() : CChoiceElement(ElementType::CheckBoxInput) {}
    std::string getIconPath() const override;
};

class CRadioInputElement : public CChoiceElement {
public:
    CRadioInputElement() : CChoiceElement(ElementType::RadioInput) {}
    std::string getIconPath() const override;
    // Chooses this button and frees the others of its name in the same form.
    void choose(const ElementList& elements);
};

// A button, also one that submits: both have the answers judged.
class CButtonInputElement : public CFormElement {
public:
    explicit CButtonInputElement(ElementType type = ElementType::ButtonInput) : CFormElement(type) {}
    std::string getIconPath() const override;
    // Lets the document's script judge each question of the form; nothing outside of a form.
    std::vector<CFormFieldResult> press(const ElementList& elements, const std::string& documentScript) const;
};

}
