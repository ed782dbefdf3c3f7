/*
 * Runs the page of one article: a header that holds the body, then the related rows, then the
 * comments, all in one table. buildData reads the address and hooks up the listeners; buildUI
 * builds on both and starts the load. From there two tracks run side by side: the article fills
 * the header and starts its body, whose progress is kept in bodyShown, while the rows and then the
 * first comments fill the table. bGotoComment, keepsBody and commentPlace tell these tracks
 * whether to head for the comments, whether the body may stay, and where the page last scrolled
 * itself.
 */
#include "app/Discover/Article/DiscoverDetailViewController.h"

#include "app/Common/BuryPoint.h"
#include "app/Common/SignInFirst.h"
#include "app/Discover/Article/ArticleLinks.h"
#include "app/Links/ChannelPages.h"
#include "app/Services/Following/Notifications.h"
#include "app/Services/WebPages/WebAddress.h"
#include "app/Shared/AlsoView/AlsoViewCellDataSource.h"
#include "app/ZQ50API/Deeds.h"
#include "app/ZQ50API/Discover/DiscoverActions.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/NewDay.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"
#include "platform/ui/input/ByHand.h"

#include <QPainter>

REGISTER_CLASS(DiscoverDetailViewController)

Schemes DiscoverDetailViewController::schemes() const {
    return {{"articleInfo", {Scheme::Required, "id"}},
            {"bGotoComment", {Scheme::Optional, "BOOL"}},
            {"enterFrom", {Scheme::Optional, "NSUInteger"}}};
}

// address has to be filled before actions, which is built with it. The listeners have to be in
// place before buildUI starts the first load, or its article would come unheard.
void DiscoverDetailViewController::buildData() {
    business = detail;
    CommentPageController::buildData();
    proxy->estimatedHeight = 120;
    sendsPageNumbers = false;
    footerText = "";
    address = {valueAtPath(articleInfo, "articleID").toString(),
               TargetSource::Kind(valueAtPath(articleInfo, "articleType").toInt()),
               "" + valueAtPath(articleInfo, "channelID").toString()};
    actions = make<ArticleActions>(this, detail, address);
    connect(detail.get(), &DiscoverDetailBusiness::articleChanged, this, [this] { showArticle(); });
    connect(detail.get(), &ZQBusiness::errorChanged, this, [this] { showBarButton(); });
    NotificationCenter::shared().addObserver(this, UserDidLoginNotification,
                                             [this](const Notification&) { loadForNewUser(); });
    NotificationCenter::shared().addObserver(this, NewDayNotification, [this](const Notification&) {
        if (detail->article()) header->showTime();
    });
    // Only a body that ended in an error is asked for again; one still under way or already shown
    // is left alone.
    NotificationCenter::shared().addObserver(this, NetworkDidReturnNotification, [this](const Notification&) {
        if (detail->article() && bodyShown.error()) bodyShown = showBody();
    });
    // One listener serves both names and tells them apart by note.name. A change to another
    // channel, or one that comes before the article, leaves the header as it is.
    for (const QString& change : {FollowChannelNotification, UnfollowChannelNotification})
        NotificationCenter::shared().addObserver(this, change, [this](const Notification& note) {
            const Ref<Channel> channel = detail->article() ? detail->article()->channel : nullptr;
            if (channel && channel->channelId == note.userInfo["channelID"].toString())
                header->setFollowState(note.name == FollowChannelNotification
                                           ? ArticleHeaderView::Following
                                           : ArticleHeaderView::NotFollowing);
        });
}

void DiscoverDetailViewController::buildUI() {
    CommentPageController::buildUI();
    setTitle(isGuide() ? "攻略详情" : "文章详情");
    ADoffsetY = 90;
    collectButton->addTarget(this, &DiscoverDetailViewController::barButtonTapped, UIControl::TouchUpInside);
    connectInputBar();
    takeUpDraft("commentOnArticle-" + address.articleID, "commentOnNextArticle");
    // The link carries the author's index in authorList, so 1 searches for the second name.
    connect(header->author.get(), &UILabel::linkTapped, this, [this](const QVariant& place) {
        ArticleLinks::searchAuthor(detail->article()->digestDetail->authorList[place.toInt()]->name);
    });
    body = make<ArticleBody>(header->detailView, tableView.get());
    connect(body.get(), &ArticleBody::measured, this, &DiscoverDetailViewController::setBodyHeight);
    bridge = make<JavaScriptBridge>(header->detailView.get(), WebAddress::mayCall);
    bridge->registerTapHandler("toProduct", this, [this](const QVariantMap& link) {
        ArticleLinks::openProduct(link, address.channelID);
    });
    // Comes last, as the article it brings is drawn through the header, the input bar and body.
    loadArticle();
}

void DiscoverDetailViewController::connectInputBar() {
    const auto command = [this](const std::function<void()>& act) {
        return Command::withBlock(this, [this, act](const QVariant&) {
            if (detail->article()) act();
        });
    };
    inputView->shareCommand = command([this] { withoutKeyboard([this] { actions->shareChapter(); }); });
    inputView->shangCommand = command([this] { withoutKeyboard([this] { actions->reward(); }); });
}

// Loading

void DiscoverDetailViewController::loadData(const QVariant& cursor) {
    // After a success this is a refresh or a further page, which must not pull the reader down to
    // the comments again. After a failure it is another try, and still goes there.
    if (!detail->error()) bGotoComment = false;
    keepsBody = false;
    // No cursor counts as 0 and loads the whole page anew; another number asks only for more
    // comments.
    if (cursor.toInt() == 0) return loadArticle();
    showLoading(fetchComments(cursor, address.articleType));
}

// Only the body is the same for everybody.
void DiscoverDetailViewController::loadForNewUser() {
    bGotoComment = false;
    // A body that failed or is still loading has not succeeded, so showArticle asks for it again.
    keepsBody = bodyShown.succeeded();
    loadArticle();
}

void DiscoverDetailViewController::loadArticle() {
    const auto rows = detail->loadDataWithDigestId(address.articleID, address.channelID);
    // The leading rows go in before the comments are asked for. The scroll hangs on continueWith,
    // so it is also tried when the comments fail.
    rows.then(this, [this](const CellViewModels& leading) {
        setLeadingRows(leading);
        leaveNoEmptyStrip(leading);
        fetchComments({}, address.articleType).continueWith(this, [this](const auto&) { gotoCommentPos(); });
    });
    rows.continueWith(this, [this](const AsyncTask<CellViewModels>& load) {
        if (load.error().code ==
            DiscoverDetailBusiness::wasDeleted) // the list that led here may still have it
            Deeds::of(StoreUpType::article, address.articleID)->announceDeletion();
    });
    // bodyShown is read once the rows are there, not now, since showArticle may put a new task in
    // it while this load runs. The loading state thus lasts until rows and body are both done.
    showLoading(rows.then(this, [this](const CellViewModels&) { return bodyShown; }));
}

// Takes the strip out again when its own load ends without books. Of five leading rows with the
// strip at 2, rows 2 and 3 go and three stay.
void DiscoverDetailViewController::leaveNoEmptyStrip(const CellViewModels& leading) {
    const auto isStrip = [](const auto& row) { return bool(refIn<AlsoViewCellDataSource>(row->model)); };
    const qsizetype place = std::ranges::find_if(leading, isStrip) - leading.begin();
    if (place == leading.size()) return;
    const auto strip = refIn<AlsoViewCellDataSource>(leading[place]->model);
    strip->loading.continueWith(this, [=, this](const AsyncTask<>&) {
        // When the strip's row has left the table, other rows have taken the place of these, and
        // putting the old ones back would undo that.
        if (!strip->bookModels().isEmpty() || !proxy->cellViewModels.contains(leading[place])) return;
        CellViewModels others = leading;
        others.remove(place, 2); // with the space below it
        setLeadingRows(others);
    });
}

// Runs for each new article, so also after a reload: the old subscription is cancelled before the
// next is made, and the body is left alone when keepsBody says so.
void DiscoverDetailViewController::showArticle() {
    const DiscoverDetailRequest& answer = *detail->article();
    header->setHidden(false);
    header->showArticle(answer, isGuide());
    calculateHeaderViewHeight(header.get());
    inputView->setBSupportReward(answer.digestDetail->isSupportReward && !detail->isArticleCreator());
    following.cancel();
    following = deeds()->follow(this, [this](const Deeds& now) {
        inputView->setBCollect(now.isPraise());
        showBarButton();
    });
    if (!keepsBody) bodyShown = showBody();
    if (header->containView->isHidden()) return;
    detail->getMediaPrice(answer.digestDetail->ebookInfo).then(this, [this](const QString& price) {
        if (!price.isNull()) header->bookPrice->setText(price);
    });
}

// The task ends half a second after the body is in, and loadArticle counts the page as loading
// until then.
AsyncTask<> DiscoverDetailViewController::showBody() {
    constexpr double timeToDraw = 0.5;
    const DigestDetail& article = *detail->article()->digestDetail;
    // With a table 600 high the room is 600, which keeps the rows below out of the first screen
    // until the body is in. A page bound for the comments gets none.
    if (!bGotoComment) leaveRoomForBody(tableView->height());
    // base is worked out now, because article refers to what detail holds at this moment, and a
    // reload may put another there before the body comes.
    return detail->loadBody(article)
        .then(this, [this, base = detail->bodyAddress(article)](
                        const QString& content) { return body->show(content, base, isGuide()); })
        .then(this,
              [this](Nothing) {
                  leaveRoomForBody(0);
                  gotoCommentPos();
                  return AsyncTask<>::delay(timeToDraw);
              })
        .continueWithError(this, [this](const AsyncTask<>& failed) {
            // The step that closes the room is skipped when the body fails, so it is closed here
            // too. An end that carries no error brings no message.
            leaveRoomForBody(0);
            if (failed.error())
                ZQHUD::alertWithMessage("正文加载失败：" + failed.takeError().message, view());
        });
}

// What stands below the body would jump when it comes, and be tapped in its stead.
void DiscoverDetailViewController::leaveRoomForBody(double height) {
    if (header->roomForBody->constant() == height) return;
    header->roomForBody->setConstant(height);
    calculateHeaderViewHeight(header.get());
}

void DiscoverDetailViewController::setBodyHeight(double height) {
    // Has to be asked before the height changes. If the page put itself at 1800 and the offset is
    // still 1800, it follows the comments to their new place; at 1850 the reader has moved and is
    // left there.
    const bool showsComments = bGotoComment && tableView->contentOffset().y() == commentPlace;
    header->webviewHeight->setConstant(height);
    calculateHeaderViewHeight(header.get());
    if (showsComments) gotoCommentPos(); // unless the user has gone on
}

void DiscoverDetailViewController::showBarButton() {
    const Ref<DiscoverDetailRequest> answer = detail->article();
    // Both are tested, because an article from an earlier load is still there when a later one
    // fails. Where the article can be deleted the button stands for that, collected or not.
    const bool isShown = answer && !detail->error();
    navigationItem()->setRightBarButtonItem(isShown ? collectItem : nullptr);
    if (!isShown) return;
    const bool deletes = answer->canBeDel == 1, isCollected = deeds()->isStoreUp();
    collectButton->accessibilityLabel = deletes ? "删除文章" : isCollected ? "取消收藏" : "收藏";
    collectButton->setImage(UIImage::imageNamed(deletes ? "gr_delete" : isCollected ? "star_hover" : "star"));
}

// The number is the same as DiscoverDetailBusiness::wasDeleted, and the two have to change
// together.
ZQPromptMetadata DiscoverDetailViewController::promptMetadataForError(int code) {
    constexpr int deleted = 22001;
    return code == deleted ? ZQPromptMetadata{"blank_sousuo", "文章已经被删除"} : ZQPromptMetadata();
}

// Coming and going

void DiscoverDetailViewController::viewWillAppear(bool animated) {
    CommentPageController::viewWillAppear(animated);
    // Set at each appearance and not once in buildUI, so that the values are this page's again
    // when the reader comes back to it.
    const bool hasChannel = !address.channelID.isEmpty();
    BuryPoint::modelWrap().setShowType(hasChannel ? BuryPoint::ShowType::Channel
                                                  : BuryPoint::ShowType::Article);
    BuryPoint::modelWrap().showTypeID = hasChannel ? address.channelID : address.articleID;
}

UIImage DiscoverDetailViewController::getScreenshotOfWebview() {
    QImage picture = header->detailView->pictureOfRect(header->detailView->bounds());
    if (picture.isNull()) return {};
    QPainter painter(&picture); // the body has no paper of its own
    // DestinationOver lays the white under the pixels already drawn; the default mode would cover
    // them.
    painter.setCompositionMode(QPainter::CompositionMode_DestinationOver);
    painter.fillRect(picture.rect(), Qt::white);
    painter.end();
    return UIImage(picture);
}

// Buttons and links

void DiscoverDetailViewController::withoutKeyboard(const std::function<void()>& act) {
    // Without the keyboard act runs at once, within the tap. Otherwise it runs a quarter of a
    // second later, when the tap is over, under a ByHand that lasts as long as act does.
    if (!inputView->textView->isFirstResponder()) return act();
    view()->endEditing();
    mainQueueAfter(0.25, this, [act] {
        const ByHand byHand;
        act();
    });
}

// Makes the same canBeDel test as showBarButton, so that what the button shows and what it does
// agree. article() is not tested, because showBarButton puts the button up only when there is one.
void DiscoverDetailViewController::barButtonTapped() {
    withoutKeyboard([this] {
        if (!isSignedInOrLogIn()) return;
        if (detail->article()->canBeDel == 1) return actions->deleteDigest();
        actions->toggleCollected();
    });
}

void DiscoverDetailViewController::openChannel() {
    // The channel's page is where the reader came from, so going back is enough; opening it would
    // stack a second one on top.
    if (enterFrom == ArticleOrigin::Channel) return ZQRoute::route().popView(this);
    openChannelPage(detail->article()->channel->channelId);
}

void DiscoverDetailViewController::openBook() {
    // The book is taken at the tap, so a reload during the wait for the keyboard cannot change
    // which one opens.
    withoutKeyboard([this, book = detail->article()->digestDetail->ebookInfo] {
        ArticleLinks::openBook(*book, address.channelID);
    });
}

void DiscoverDetailViewController::goStrategyVC() {
    if (isSignedInOrLogIn()) writeGuide();
}

// The type of the row's model decides what opens. A strip's event with a number other than 0
// matches none of the cases and ends up with the comments' handler; an event from another class of
// cell is dropped at once.
void DiscoverDetailViewController::handleTableCellEvent(const CellEvent& event) {
    const auto* cell = qobject_cast<ZQ50TableViewCell*>(event.cell.get());
    if (!cell) return;
    if (const auto strip = refIn<AlsoViewCellDataSource>(cell->model()); strip && event.number == 0)
        return ArticleLinks::openAlsoViewed(*strip, event.parameters.fourth().toInt());
    if (const auto related = refIn<Articles>(cell->model())) return ArticleLinks::openRelated(*related);
    if (const auto book = refIn<EbookInfo>(cell->model()))
        return ArticleLinks::openBook(*book, address.channelID);
    CommentPageController::handleTableCellEvent(event);
}

// Comments

CommentTarget DiscoverDetailViewController::commentTarget() const {
    return {address.articleID, address.articleType, detail->isArticleCreator(), false};
}

void DiscoverDetailViewController::renewDeeds() {
    // Asked directly and not through detail, so the answer sets off no articleChanged and the page
    // is not drawn anew.
    ZQ50API::loadDigestDetailWithDigestId(address.articleID, address.channelID);
}

Ref<Deeds> DiscoverDetailViewController::deeds() const {
    return detail->article() ? detail->article()->digestDetail->deeds : nullptr;
}

void DiscoverDetailViewController::reportTaken() { ZQHUD::alertWithMessage("举报成功！", view()); }

int DiscoverDetailViewController::firstCommentRow() const {
    const CellViewModels& rows = proxy->cellViewModels;
    const auto isComment = [](const auto& row) { return !CommentBusiness::groupOf(*row).isEmpty(); };
    return std::ranges::find_if(rows, isComment) - rows.begin();
}

// The place and isOnly are worked out before the insertion, which makes the table longer. With
// four leading rows and no comment the new row becomes row 4, the last, and is scrolled to the
// bottom; with comments below, it goes above them and is scrolled to the top.
void DiscoverDetailViewController::insertCommentCell(const Ref<ZQ50TableViewCellViewModel>& row) {
    const NSIndexPath place(0, firstCommentRow());
    const bool isOnly = place.row == proxy->cellViewModels.size();
    proxy->insertViewModel(row, place);
    tableView->scrollToRow(place, isOnly ? UITableView::ScrollBottom : UITableView::ScrollTop, true);
}

// The body and the comments come in any order, and each moves the place.
void DiscoverDetailViewController::gotoCommentPos() {
    // Six rows without a comment make first 6, so row 5 is shown at the bottom instead. The offset
    // is read back after the scroll, as the table may stop short of the row, and setBodyHeight
    // compares with it; the scroll is not animated, so that it can be read at once.
    const int rowCount = proxy->cellViewModels.size(), first = firstCommentRow();
    if (!bGotoComment || rowCount == 0) return;
    tableView->scrollToRow({0, std::min(first, rowCount - 1)},
                           first < rowCount ? UITableView::ScrollTop : UITableView::ScrollBottom, false);
    commentPlace = tableView->contentOffset().y();
}

#include "moc_DiscoverDetailViewController.cpp"
