#pragma once

#include <string>

namespace engine {

// The text of a style sheet with values in place of "var(--ink, black)": what the text itself first says of
// "--ink", else what stands behind the comma.
std::string withoutVariables(std::string text);

}
