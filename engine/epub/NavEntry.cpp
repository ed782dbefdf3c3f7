#include "engine/epub/NavEntry.h"

namespace engine {

void NavEntry::setTarget(std::string_view link) {
    const std::size_t mark = link.rfind('#');
    file = link.substr(0, mark);
    fragment = mark == std::string_view::npos ? std::string_view() : link.substr(mark + 1);
}

}
