#pragma once

#include "engine/model/CFormFieldResult.h"

#include <string>
#include <vector>

namespace engine {

class BaseLabel;
class BaseReader;

// The answers that the controls of a form give, question by question, as the document's script and the
// button's judge them.
std::vector<CFormFieldResult> evaluateForm(const BaseLabel& form, const BaseReader& reader,
                                           const std::string& pressScript);

}
