/*
 * Splits "ch1.html#a%20b" into the file "ch1.html", kept as written, and the decoded fragment "a
 * b".
 */
#include "engine/epub/NavEntry.h"

#include "engine/text/Paths.h"

namespace engine {

void NavEntry::setTarget(std::string_view link) {
    const std::size_t mark = link.rfind('#');
    file = link.substr(0, mark);
    fragment = mark == std::string_view::npos ? std::string() : percentDecode(link.substr(mark + 1));
}

}
