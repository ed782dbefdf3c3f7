/*
 * Keeps a row of titles and a set of pages in step. A chosen title moves the pages through
 * setCurrent, and a scroll to another page selects its title in didScrollToPage. Both directions
 * rely on the same index.
 */
#include "app/Examples/ExamplePagerController.h"

#include "app/ZQFramework/Category/NSAttributedString/NSTextAttributes.h"
#include "app/ZQFramework/Route/UILink.h"
#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(ExamplePagerController)

namespace {
// The order must match the titles in makeTitles: index 0 is "ExampleReadingPage" under "在读". A new
// page needs an entry in both lists.
const QStringList scenes{"ExampleReadingPage", "ExampleWantedPage", "ExampleReadPage"};

QVariantMap writtenIn(const QColor& color) {
    return NSTextAttributes::builder()
        .font(UIFont::systemFontOfSize(Look::headingSize))
        .textColor(color)
        .attributes;
}

Ref<CustomSegmentedControl> makeTitles() {
    const auto titles = make<CustomSegmentedControl>(QStringList{"在读", "想读", "读过"});
    titles->setFrame({0, 0, 210, 44});
    titles->titleTextAttributes = writtenIn(Look::placeholder());
    titles->selectedTitleTextAttributes = writtenIn(Qt::white);
    titles->selectionIndicatorLocation = TitleSegmentedControl::LocationDown;
    titles->selectionIndicatorColor = Look::accent();
    return titles;
}
}

void ExamplePagerController::buildUI() {
    SMPXViewController::buildUI();
    titles = makeTitles();
    titles->addTarget(
        this, [this] { setCurrent(titles->selectedSegmentIndex(), true); }, UIControl::ValueChanged);
    navigationItem()->setTitleView(titles);
    // Comes last, because didScrollToPage uses titles, which must exist by then.
    reloadData();
}

int ExamplePagerController::numberOfPages() { return scenes.size(); }

ExamplePagerController::Page ExamplePagerController::controllerAtIndex(int index) {
    return instantiateController("sb://Examples/" + scenes[index]);
}

void ExamplePagerController::didScrollToPage(int index) { titles->setSelectedSegmentIndex(index, true); }

#include "moc_ExamplePagerController.cpp"
