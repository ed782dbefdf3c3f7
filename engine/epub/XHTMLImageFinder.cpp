/*
 * Walks a page's tags and remembers the path of the first picture, from HTML or SVG, resolved
 * against the page's own path. A second picture clears it, so a page with several gives the same
 * empty result as one with none.
 */
#include "engine/epub/XHTMLImageFinder.h"

#include "engine/text/Paths.h"
#include "engine/text/Strings.h"

namespace engine {

std::string XHTMLImageFinder::findOnlyImage(const std::string& page) {
    XHTMLImageFinder finder;
    finder.readFile(page);
    return finder.image;
}

void XHTMLImageFinder::onStartTag(const char* tag, const char** attributes) {
    const std::string name = toLowerCase(tag);
    const char* source = nullptr;
    if (name == "img") {
        source = attributeValue(attributes, "src");
    } else if (name == "image" || name == "svg:image") {
        source = attributeValue(attributes, "xlink:href");
        if (!source) source = attributeValue(attributes, "href");
    }
    if (!source) return;

    const bool isSecond = !image.empty();
    image = isSecond ? std::string() : resolveHref(path(), source, false);
    // Without this a third picture would find the path empty and pass for the only one.
    if (isSecond) interrupt();
}

}
