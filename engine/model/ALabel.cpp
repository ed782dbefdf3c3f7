/*
 * Sorts a link into web, mail, anchor or file and splits it into path and anchor; an empty one
 * changes nothing.
 */
#include "engine/model/ALabel.h"

#include "engine/text/Paths.h"

namespace engine {

void ALabel::setHref(const std::string* href, const std::string& currentFile) {
    if (!href) hrefPath.clear();
    if (!href || href->empty()) return;
    if (href->starts_with("http") || href->starts_with("mailto")) {
        linkType = href->starts_with("http") ? LinkType::Web : LinkType::Mail;
        hrefPath = *href;
        hrefAnchor.clear();
        return;
    }
    size_t mark = href->rfind('#');
    // Without a mark, substr takes all of href, so it serves as path and as anchor.
    linkType = mark == 0 ? LinkType::Anchor : LinkType::File;
    hrefPath = mark == 0 ? std::string() : resolveHref(currentFile, href->substr(0, mark), false);
    hrefAnchor = percentDecode(mark == std::string::npos ? *href : href->substr(mark + 1));
}

}
