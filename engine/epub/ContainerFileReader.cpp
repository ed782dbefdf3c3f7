/*
 * Takes the first rootfile that has a full-path and ends the parse there, so later ones can't
 * replace it.
 */
#include "engine/epub/ContainerFileReader.h"

#include "engine/text/Strings.h"

namespace engine {

void ContainerFileReader::onStartTag(const char* tag, const char** attributes) {
    const char* path = attributeValue(attributes, "full-path");
    if (!path || !equalsIgnoreCase(withoutPrefix(tag), "rootfile")) return;
    fullPath_ = path;
    interrupt();
}

}
