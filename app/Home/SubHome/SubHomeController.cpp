/*
 * Runs the community's front page: it loads all rows in one request, and turns selections and taps
 * inside the rows into page openings. A selected row is told apart by the type of its model, an
 * item within a row by its event number. Both ways end in SubHomeLinks or in the shared page
 * openers, so no cell needs to know where it leads.
 */
#include "app/Home/SubHome/SubHomeController.h"

#include "app/Common/TabBadgeBusiness.h"
#include "app/Home/SubHome/ModuleCells.h"
#include "app/Home/SubHome/SubHomeLinks.h"
#include "app/Links/BarPages.h"
#include "app/Links/UserPages.h"
#include "app/Services/Posting/Deletions.h"
#include "app/Shared/Widgets/MessageEntryButton.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(SubHomeController)

namespace {
// refIn() gives null for a model of another type, so at most one of these lines acts. A title row
// matches none and opens nothing.
void openSubHomeRow(const QVariant& model) {
    if (const auto list = refIn<DigestList>(model)) SubHomeLinks::openBookList(*list);
    if (const auto footer = refIn<SectionFooterModel>(model)) SubHomeLinks::openMore(*footer);
    if (const auto pair = refIn<FeaturedReview>(model)) openPostPage({.id = pair->review->mediaDigestId});
    // An activity is opened as a post too, but must be given its kind.
    if (const auto activity = refIn<BarPostListModel>(model))
        openPostPage({.id = activity->mediaDigestId, .kind = BarPostListModel::ReadingActivity});
}
}

void SubHomeController::buildData() {
    // Set before the base's buildData(), so that the base finds it there. The proxy is configured
    // after that call.
    business = subHomeBusiness;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->showsWholeLists = true;
    // Registers the page with the shared handling of deleted posts, after its data is in place.
    dropDeleted(*this);
}

void SubHomeController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    ADoffsetY = 50;
    addBarUpdatesButton();
    setEnableRefreshAccessory(true);
    // Loads last, when the base's interface, the button and the refresh accessory are set up. The
    // cursor is ignored by loadData().
    loadData({});
}

// On a page that was pushed, the left side belongs to the way back.
void SubHomeController::addBarUpdatesButton() {
    const auto button = make<MessageEntryButton>(MessageEntryButton::BarUpdates);
    button->setImage(UIImage::imageNamed("Community_barMsg"));
    const auto entry = itemWithView(button);
    // With a tab bar the page is a tab and its left side is free; otherwise the button goes to the
    // right.
    if (tabBar(this))
        navigationItem()->setLeftBarButtonItems({spacer(), entry});
    else
        navigationItem()->setRightBarButtonItems({spacer(), entry});
}

// Each call fetches the whole page again, whatever the cursor.
void SubHomeController::loadData(const QVariant&) { showLoading(subHomeBusiness->fetchNewDiscoverData()); }

void SubHomeController::viewWillAppear(bool animated) {
    ZQTableContentWithProxyViewController::viewWillAppear(animated);
    // Cleared on each appearance and not just on the first, because the badge may come back while
    // the page is hidden.
    TabBadgeBusiness::hideTabbarBadgeAtIndex(ZQRoute::Discover);
}

// Turns an event into a page. The record type in each case must be the one that the cell sends
// with that number, as the result of refIn() is used without a check.
void SubHomeController::handleTableCellEvent(const CellEvent& event) {
    // The item that the cell passed to notifyEvent() after the sender. A plain selection doesn't
    // use it and takes the model from the cell instead.
    const QVariant item = event.parameters.fourth();
    switch (event.number) {
    case CellEvent::Selected:
        return openSubHomeRow(static_cast<ZQ50TableViewCell&>(*event.cell).model());
    case SubHomeEvent::Bar:
        return SubHomeLinks::openBar(refIn<BarContentModel>(item)->barId);
    case SubHomeEvent::Channel:
        // Channel ids are numbers in this record but text in tags and banners, so openChannel()
        // takes text.
        return SubHomeLinks::openChannel(QString::number(refIn<ChannelList>(item)->channelId));
    case SubHomeEvent::Reviewer:
        // The event carries the whole review, from which the author's id is taken.
        return openPersonalPage(refIn<ArticleContent>(item)->userBaseInfo->pubCustId);
    case SubHomeEvent::ReviewedBook:
        return SubHomeLinks::openBook(*refIn<BookInfo>(item));
    case SubHomeEvent::BannerPicture:
        return SubHomeLinks::openBanner(*refIn<Banner>(item));
    case SubHomeEvent::Tag:
        return SubHomeLinks::openTag(*refIn<TaglinkList>(item));
    }
}

// Only an empty result has its own text and a refresh; other codes get a default ZQPromptMetadata.
ZQPromptMetadata SubHomeController::promptMetadataForError(int code) {
    return code == emptyResult ? ZQPromptMetadata{"blank_none", "社区里还没有内容", refreshAnswer()}
                               : ZQPromptMetadata();
}

#include "moc_SubHomeController.cpp"
