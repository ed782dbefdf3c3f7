/*
 * Lays out boxes that show nothing but what the style sheet draws, and finds out which labels are
 * such boxes. isOne picks them, takeRoom finds them a place, and layout records the painted box
 * and uses up its height on the page. Whether the whole job is just an ornament is worked out once
 * and kept in the LayoutJob; findHeight relies on it for heights in percent.
 */
#include "engine/layout/OrnamentLayout.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/Tolerance.h"
#include "engine/model/PictureSize.h"

#include <algorithm>

namespace engine {

// One visible leaf with text is enough. A hidden label rules out everything below it, so a parent
// whose children are all hidden shows nothing.
bool showsContent(const BaseLabel& label) {
    if (!holdsText(label) || label.isHidden()) return false;
    return label.getChildren().empty() ||
           std::ranges::any_of(label.getChildren(),
                               [](const BaseLabel* child) { return showsContent(*child); });
}

bool isOnlyOrnament(LayoutJob& job) {
    if (!job.isOnlyOrnament) job.isOnlyOrnament = !showsContent(job.root);
    return *job.isOnlyOrnament;
}

bool OrnamentLayout::isOne() const {
    const CSSStyle& style = *label.getComputedStyle();
    const bool showsOrParts = label.hasBackgroundOrBorder() || label.is(LabelRole::Gap);
    if (!flow.isPaged || label.isOutOfFlow() || !showsOrParts) return false;
    if (holdsText(label)) // such as a hidden title, for other readers
        return !style.backgroundImage.empty() && !showsContent(label);
    // Without text, the label's start index is that of the element behind it, so these two are its
    // neighbours in the text.
    const int next = label.getStartIndex();
    const bool isBesideText = reader.getElement(next) || reader.getElement(next - 1);
    return isBesideText || style.backgroundFlags != 0; // a line alone makes no page
}

bool OrnamentLayout::showsBesideText() {
    const std::string& picture = label.getComputedStyle()->backgroundImage;
    FreeArea free;
    if (!exceeds(findHeight(), 0) || readPictureSize(picture, reader.usesResourceReader()).width <= 0 ||
        !flow.boxes.testFreeArea(free))
        return false;
    // At the top of a page it may be higher than the page, as layout cuts it there. Further down
    // it has to fit: on a page that ends at 800, a height of 300 fits at 400 but not at 600.
    return same(free.rect.top, flow.content.top) ||
           !exceeds(free.rect.top + findHeight(), flow.content.bottom);
}

void OrnamentLayout::layout() {
    const float height = findHeight();
    FreeArea free;
    if (!takeRoom(height, free)) return;
    const bool isPainted = label.hasBackgroundOrBorder();
    if (!isPainted && same(free.rect.top, flow.content.top)) return; // the page's edge parts them already
    flow.takeArea(free);
    flow.beginBlock();
    flow.beginLines();
    const BlockEdges& edges = flow.currentBlock().edges;
    const float top = flow.place().lineTop, bottom = top + height;
    const LabelBox& box = (*pages.labelBoxes())[&label];
    // The box covers padding and border but not the margins. With 15 above the content, 10 of them
    // margin, it begins 5 above top.
    Rect rect{box.left, top - (edges.top.own - edges.top.ownMargin), box.right,
              bottom + edges.bottom.own - edges.bottom.ownMargin};
    const bool isTooHigh = exceeds(rect.bottom, flow.content.bottom);
    // On a fresh page there is no more room to be had, so the box is cut at the foot. Further
    // down, one that is too high isn't painted, but still uses up the rest of the page.
    if (isTooHigh && flow.isAtPageTop()) rect.bottom = flow.content.bottom;
    const bool fits = !exceeds(rect.bottom, flow.content.bottom);
    if (isPainted && fits && exceeds(rect.height(), 0))
        pages.target(free.page).addBoxRecord(rect, &label, true, false);
    flow.endLinesAt(isTooHigh ? flow.content.bottom : bottom);
    flow.endBlock();
}

// A share of the page is meant for one that holds nothing else.
float OrnamentLayout::findHeight() const {
    const CSSStyle& style = *label.getComputedStyle();
    // A half of a page 800 high is 400, but 0 when the job shows any other content.
    if (style.height.unit != CSSLength::Percent) return style.getHeight(0);
    return isOnlyOrnament(flow.job) ? style.getHeight(flow.content.height()) : 0;
}

// The page's end parts scenes as well as a line does. A picture goes on to the next page.
bool OrnamentLayout::takeRoom(float height, FreeArea& free) {
    const bool hasRoom = flow.boxes.testFreeArea(free);
    const bool isPicture = !label.getComputedStyle()->backgroundImage.empty();
    // The top of a page counts as fitting whatever the height, or a picture higher than the page
    // would leave an empty page before it.
    const bool fits = hasRoom && (same(free.rect.top, flow.content.top) ||
                                  !exceeds(free.rect.top + height, flow.content.bottom));
    if (fits || !isPicture) return hasRoom;
    flow.breakPage();
    return flow.boxes.testFreeArea(free);
}

}
