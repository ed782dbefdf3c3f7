#pragma once

#include "engine/model/BaseElement.h"
#include "engine/model/BaseLabel.h"

namespace engine {

// Tells which elements their style hides: with "display: none" on any tag around them, or with "visibility".
// Quick when asked in their order.
class HiddenText {
public:
    bool contains(const BaseElement& element) {
        if (element.getLabel() != label) {
            label = element.getLabel();
            isHidden = label && (label->isInvisible() || label->isInsideHidden());
        }
        return isHidden;
    }

private:
    const BaseLabel* label = nullptr;
    bool isHidden = false;
};

}
