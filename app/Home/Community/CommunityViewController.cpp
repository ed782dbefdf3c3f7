/*
 * Puts the recommended and the followed feed side by side under a segmented control in the title.
 * Control and pages move each other: a choice in the control calls setCurrent(), and a scroll
 * reaches the control through willScrollToPage(). Title order and page index have to agree, since
 * the same number is used for both.
 */
#include "app/Home/Community/CommunityViewController.h"

#include "app/Common/TabBadgeBusiness.h"
#include "app/Home/Community/ZQCommunityFocusViewController.h"
#include "app/Home/Community/ZQCommunityHotViewController.h"
#include "app/Home/Feed/SearchEntry.h"
#include "app/Home/HomeBusiness.h"
#include "app/Services/Messages/UnreadCounts.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(CommunityViewController)

void CommunityViewController::buildData() {
    SMPXViewController::buildData();
    if (UnreadCounts::shared().barUpdates() > 0) TabBadgeBusiness::showTabbarBadgeAtIndex(ZQRoute::Discover);
}

void CommunityViewController::buildUI() {
    SMPXViewController::buildUI();
    ADoffsetY = 120;
    buildTitle();
    navigationItem()->setRightBarButtonItems(searchEntryItems(this));
    reloadData();
}

void CommunityViewController::buildTitle() {
    // Both states share one font, so a choice changes only the colour of a title.
    const auto titleIn = [](const QColor& color) {
        return QVariantMap{{NSFontAttributeName, QVariant::fromValue(UIFont::systemFontOfSize(16))},
                           {NSForegroundColorAttributeName, color}};
    };
    segmentedControl->setSectionTitles({"推荐", "关注"});
    segmentedControl->segmentEdgeInset = makeInsets(0, 10, 0, 10);
    segmentedControl->titleTextAttributes = titleIn(QColor::fromRgbF(0.6, 0.6, 0.6));
    segmentedControl->selectedTitleTextAttributes = titleIn(Qt::white);
    segmentedControl->addTarget(
        this,
        [this] {
            // Only a real change scrolls: on page 0 a choice of 1 moves on, while a choice of 0
            // does nothing.
            if (const int chosen = segmentedControl->selectedSegmentIndex(); chosen != current())
                setCurrent(chosen, true);
        },
        UIControl::ValueChanged);
}

// Makes a new page at each call. Only 0 and 1 exist, in keeping with numberOfPages(); any other
// index gives null.
SMPXViewController::Page CommunityViewController::controllerAtIndex(int index) {
    if (index == 0) return make<ZQCommunityHotViewController>();
    if (index == 1) return make<ZQCommunityFocusViewController>();
    return nullptr;
}

Ref<UIScrollView> CommunityViewController::smp_contentScrollView() {
    // Takes its size from containerView, which must exist by then.
    const auto pages = make<UIScrollView>(containerView->bounds());
    pages->setDelaysContentTouches(true);
    return pages;
}

#include "moc_CommunityViewController.cpp"
