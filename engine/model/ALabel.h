#pragma once

#include "engine/model/BaseLabel.h"

namespace engine {

// There is no kind 3.
enum class LinkType { None = 0, Web = 1, Anchor = 2, File = 4, Mail = 5 };

class ALabel : public BaseLabel {
public:
    ALabel(int startIndex, SharedAttributes attributes)
        : BaseLabel(TagKind::A, startIndex, std::move(attributes)) {}

    // Null when the tag has none. Links into the book are resolved against the current file.
    void setHref(const std::string* href, const std::string& currentFile);
    const std::string& getHrefPath() const { return hrefPath; }
    // Without a "#" in the link, the whole link.
    const std::string& getHrefAnchor() const { return hrefAnchor; }
    LinkType getLinkType() const { return linkType; }

private:
    std::string hrefPath;
    std::string hrefAnchor;
    LinkType linkType = LinkType::None;
};

}
