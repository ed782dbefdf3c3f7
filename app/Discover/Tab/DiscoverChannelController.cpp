/*
 * Loads the lists of channels and shows each as a page under its title. When the model changes,
 * the titles are added and the pages reloaded; from then on the two follow each other: scrolling
 * selects a title, and choosing a title turns the page. A flag keeps the first direction from
 * setting off the second.
 */
#include "app/Discover/Tab/DiscoverChannelController.h"

#include "app/Links/ChannelPages.h"
#include "app/Links/SearchPage.h"
#include "app/ZQ50API/DynamicResource.h"
#include "app/ZQFramework/Category/UILock.h"
#include "app/ZQFramework/Controller/ZQNavigationBarBackground.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIBarButtonItem.h"

#include <QScopedValueRollback>

REGISTER_CLASS(DiscoverChannelController)

AsyncTask<> DiscoverChannelBuisness::getChannelTagInfo() {
    return askForContent(DynamicResource::loadResourceWithName("getChannelStore"))
        .then(this, [this](const QVariantMap& block) {
            setModel(block["store"].toList());
            // showLists does nothing without pages, so the error is what can tell the user that
            // there are no channels.
            if (block["store"].toList().isEmpty()) setError(emptyError());
        });
}

void DiscoverChannelController::buildData() {
    business = lists;
    SMPXViewController::buildData();
    connect(lists.get(), &ZQBusiness::modelChanged, this, &DiscoverChannelController::showLists);
    connect(this, &SMPXViewController::currentChanged, this, [this] { selectTitle(current()); });
    connect(segmentedControl.get(), &BZDSegmentView::selectedSegmentIndexChanged, this, [this] {
        const int chosen = segmentedControl->selectedSegmentIndex();
        // Turns the page only for a title chosen by the user, not for one that selectTitle has set
        // to match the page.
        if (!titleFollowsPage && chosen != current()) setCurrent(chosen, true);
    });
}

void DiscoverChannelController::buildUI() {
    SMPXViewController::buildUI();
    segmentedControl->setBackgroundColor(ZQNavigationBarBackground::color);
    const auto search = make<UIButton>(QRectF(0, 0, 36, 44));
    search->setImage(UIImage::imageNamed("search_white"));
    search->accessibilityLabel = "搜索";
    search->addTarget(this, &DiscoverChannelController::openSearchController, UIControl::TouchUpInside);
    navigationItem()->setRightBarButtonItem(make<UIBarButtonItem>(Ref<UIView>(search)));
    loadData({});
}

ZQPromptMetadata DiscoverChannelController::promptMetadataForError(int code) {
    // Only an empty result has a prompt of its own here; other codes get a default one.
    return code == ZQBusiness::emptyResult ? ZQPromptMetadata{"blank_none", "现在还没有频道", refreshAnswer()}
                                           : ZQPromptMetadata();
}

void DiscoverChannelController::showLists() {
    if (numberOfPages() == 0) return;
    for (const QVariant& list : lists->model().toList())
        segmentedControl->insertSegmentButtonWithTitle(list.toMap()["title"].toString());
    selectTitle(0);
    segmentedControl->refreshUI();
    reloadData();
}

void DiscoverChannelController::selectTitle(int index) {
    // The signal of the segment view arrives inside the next call, while the flag is true. The
    // rollback then restores the former value, whichever way the method is left.
    const QScopedValueRollback following(titleFollowsPage, true);
    segmentedControl->setSelectedSegmentIndex(index);
}

SMPXViewController::Page DiscoverChannelController::controllerAtIndex(int index) {
    const Page page = channelList(lists->model().toList().value(index).toMap()["columnCode"].toString());
    // Of three pages the first allows only the next, the second both directions and the third only
    // the previous; a single page allows neither. The cast to a reference throws if the page is of
    // another type.
    dynamic_cast<SMPContentController&>(*page).setAllowDirection(
        (index > 0 ? SMPContentController::ToPrevious : 0) |
        (index < numberOfPages() - 1 ? SMPContentController::ToNext : 0));

    return page;
}

Ref<UIScrollView> DiscoverChannelController::smp_contentScrollView() {
    const auto pages = SMPXViewController::smp_contentScrollView();
    // The scroll view first waits to see whether a touch becomes a swipe before passing it to the
    // content.
    pages->setDelaysContentTouches(true);
    return pages;
}

void DiscoverChannelController::openSearchController() {
    if (UILock::pass()) openSearchPage({.from = SearchEntry::Channels});
}

#include "moc_DiscoverChannelController.cpp"
