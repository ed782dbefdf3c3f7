#pragma once

namespace engine {

class BaseLabel;

// Counts chapters, sections and figures as the style sheet says, in document order. What it writes of that
// beside a label's words, the label then has as an attribute, as if it had said that itself.
void writeCounters(BaseLabel& root);

}
