#include "engine/model/ListItems.h"

#include "engine/css/CSSStyle.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"

namespace engine {

namespace {

// An item may have a marker of its own. A list in another one has nothing of that one's.
int findDeclaredType(const BaseLabel& item) {
    const BaseLabel& list = item.getParent() ? *item.getParent() : item; // a page may begin with an item
    for (const BaseLabel* label : {&item, &list})
        if (const int type = label->getComputedStyle()->listStyleType; type != ListStyleType::Unset)
            return type;
    return list.getKind() == TagKind::Ol ? ListStyleType::Decimal : ListStyleType::Disc;
}

}

bool isListItem(const BaseLabel* label) {
    const CSSStyle& style = *label->getComputedStyle();
    const bool isOfMenu = style.display == CSSDisplay::InlineBlock ||
                          (style.cssFloat != CSSFloat::None && findMarkerType(*label) == ListStyleType::None);
    return label->getKind() == TagKind::Li && !label->isHidden() && label->isSpecialBlock() && !isOfMenu &&
           holdsText(*label);
}

int findMarkerType(const BaseLabel& item) {
    const int declared = findDeclaredType(item);
    const int written = item.getComputedStyle()->writtenMarker;
    const bool isNumber = written > ListStyleType::Square; // it may be of a kind that the list doesn't name
    const bool takesPlace = declared == ListStyleType::None || isNumber;
    return takesPlace && written != ListStyleType::Unset ? written : declared;
}

std::u16string getMarkerText(const BaseLabel& item, int number) {
    const CSSStyle& style = *item.getComputedStyle();
    const int type = findMarkerType(item);
    if (type == ListStyleType::None) return {};
    // Such as "–" or "✓", in the place of a disc.
    const bool isWritten = type == ListStyleType::Disc && style.writtenMarker == type;
    std::u16string written =
        isWritten ? utf8ToUtf16(trimWhiteSpace(item.getWrittenText(false))) : std::u16string();
    return written.empty() ? formatListMarker(type, countAround(*item.getParent(), isList), number - 1)
                           : written;
}

bool hasMarkersInside(const BaseLabel& list) {
    const BaseLabel* label = &list;
    while (label && isList(*label)) {
        const int position = label->getComputedStyle()->listStylePosition;
        if (position != ListStylePosition::Inherit) return position != ListStylePosition::Outside;
        label = label->getParent();
        while (label && label->getKind() == TagKind::Li)
            label = label->getParent();
    }
    return false;
}

}
