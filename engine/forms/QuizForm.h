#pragma once

#include "engine/model/BaseElement.h"
#include "engine/model/CFormFieldResult.h"

#include <string>
#include <vector>

namespace engine {

// The answers that the controls of a form give, question by question, as the script judges them.
std::vector<CFormFieldResult> evaluateForm(const BaseLabel& form, const ElementList& elements,
                                           const std::string& scriptText);

}
