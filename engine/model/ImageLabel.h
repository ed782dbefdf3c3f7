/*
 * Keeps an image tag's source and alternative text beside what every label has. Both strings are
 * moved in at construction, and callers can only read them.
 */
#pragma once

#include "engine/model/BaseLabel.h"

namespace engine {

class ImageLabel : public BaseLabel {
public:
    ImageLabel(int startIndex, std::string source, std::string altText, SharedAttributes attributes)
        : BaseLabel(TagKind::Img, startIndex, std::move(attributes)),
          source(std::move(source)),
          altText(std::move(altText)) {}

    const std::string& getSrc() const { return source; }
    const std::string& getAltText() const { return altText; }

private:
    std::string source;
    std::string altText;
};

}
