/*
 * Ties a post page's controls to the deeds of the post that it shows. The install methods wire the
 * star, the input view and the header before there is a post; showPost then keeps the loaded
 * record, follows its deeds and fills the header, while showLoadFailure settles what stays on the
 * page when there is nothing to show. Marks and deletion go out through one business, whose
 * signals come back to marked and deleted, and these write the outcome into the deeds. A deed
 * refused because the post is gone ends in showLoadFailure as well.
 */
#include "app/Shared/Posts/PostControls.h"

#include "app/Common/BuryPoint.h"
#include "app/Common/SignInFirst.h"
#include "app/Common/ZQStoreUpBusiness.h"
#include "app/Links/BarPages.h"
#include "app/Links/UserPages.h"
#include "app/Services/Posting/PostDetailBusiness.h"
#include "app/Shared/Comments/CommentPageController.h"
#include "app/Shared/Posts/SharedItem.h"
#include "app/ZQ50API/Post/PostActions.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Network/Refusals.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/UIBarButtonItem.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UINavigationItem.h"

namespace {
const QString commentDraftKey = "commentContent"; // one draft for all posts
}

void PostControls::install(UINavigationItem& navigationItem) {
    showStar(false);
    storeButton->accessibilityLabel = "收藏";
    // With 11 on every side, the 22 by 22 button takes touches on an area of 44 by 44.
    storeButton->touchOutsets = makeInsets(11, 11, 11, 11);
    storeButton->addTarget(
        this, [this] { storePost(); }, UIControl::TouchUpInside);
    navigationItem.setRightBarButtonItem(make<UIBarButtonItem>(Ref<UIView>(storeButton)));

    // The business is a member of this object, so the plain pointer in the lambda lasts as long as
    // the receiver of the signal.
    const auto* marks = topAndWonderfulBusiness.get();
    connect(marks, &TopWonderfulAndDeleteBusiness::resultStringChanged, this,
            [=, this] { marked(marks->resultString()); });
    connect(marks, &TopWonderfulAndDeleteBusiness::mediaDigestIdChanged, this, &PostControls::deleted);
}

void PostControls::installHeader(const Ref<PostDetailHeaderView>& view, quint64 comeFrom,
                                 const std::function<void(int)>& handleEvent) {
    header = view;
    header->comeFrom = comeFrom;
    header->setHidden(true); // until it has a post
    // The header's command brings the tuple (header, event, sender), of which the event's number
    // alone is passed on.
    header->command = Command::withBlock(
        this, [handleEvent](const QVariant& input) { handleEvent(input.value<Tuple>().second().toInt()); });
    // Reads the post without a test, because the button sits in the header, which stays hidden
    // until showPost has set the post.
    const auto openBar = [this] { openBarPage({.barId = post->barId, .name = post->barName}); };
    if (header->comeFromButton) header->comeFromButton->addTarget(this, openBar, UIControl::TouchUpInside);

    body = make<PostBody>(page, header.get());
    // The block holds a plain pointer, so that the input view's command does not become an owner
    // of the body.
    page->inputView->shareCommand =
        Command::withBlock(body, [body = body.get()](const QVariant&) { body->share(); });
    page->calculateHeaderViewHeight(header.get());
}

// The post

void PostControls::showPost(const Ref<BarPostListModel>& loaded) {
    post = loaded;
    // A successful load takes away the error that an earlier failed one may have left on the page.
    page->business->setError({});
    // Comes before the new subscription, so that after a reload the star and the praise mark
    // answer to the new record's deeds alone.
    following.cancel();
    following = post->deeds->follow(this, [this](const Deeds& deeds) {
        showStar(deeds.isStoreUp());
        page->inputView->setBCollect(deeds.isPraise());
    });
    // A page that never called installHeader has only the star and the input view to update.
    if (!header) return;
    header->setHidden(false);
    header->setDetailModel(post);
    body->beginWaiting();
    // The height is worked out last, since it has to take in the post's texts and the room kept
    // for the body that is still to come.
    page->calculateHeaderViewHeight(header.get());
}

// There are three outcomes. A blocked or deleted post loses its header and star and leaves a
// prompt with the reason. Any other failure leaves a post that is already shown in place and
// merely alerts, or, without one, puts the error itself on the page.
void PostControls::showLoadFailure(const Error& error) {
    static const QMap<int, QString> refusals{{Refusal::PostBlocked, "贴子被屏蔽"},
                                             {Refusal::PostDeleted, "贴子被删除"}};
    // An unlisted code yields a null string, which the tests below take to mean an ordinary
    // failure. Assigning it each time also drops the reason of an earlier refusal.
    refusal = refusals.value(error.code);
    // The id comes from the page, as the very first load may fail before there is any post here.
    if (error.code == Refusal::PostDeleted) // the list that led here may still have it
        Deeds::of(StoreUpType::post, page->commentTarget().id)->announceDeletion();
    if (!refusal.isNull() && header) header->setHidden(true); // with the deeds that it offers
    if (refusal.isNull() && post) return void(ZQHUD::alertWithMessage("获取贴子详情失败"));
    if (refusal.isNull()) return page->business->setError(error);
    storeButton->setHidden(true);
    page->business->setError(ZQBusiness::emptyError());
}

// The reply is not used here: star and input view change by way of the deeds that they follow.
void PostControls::renewDeeds() const {
    if (post) ZQ50API::fetchPostDetailWithArticleId(QString::number(post->mediaDigestId));
}

// The text is the reason that showLoadFailure kept just before it set the empty error; other codes
// get no prompt from here.
ZQPromptMetadata PostControls::promptFor(int code) const {
    if (code != ZQBusiness::emptyResult) return {};
    return {"blank_shuba", refusal};
}

// The header's buttons

void PostControls::handleHeaderViewEvent(int event) {
    // Lets all the cases below, and the methods that they call, read the post without a test.
    if (!post) return;
    const auto mark = [this](const QString& action) {
        followDeed(topAndWonderfulBusiness->setTopOrWonderfulWithMediaDigestId(post->mediaDigestId, action));
    };
    switch (event) {
    case PostDetailHeaderView::Author:
        return openPersonalPage(post->custId());
    case PostDetailHeaderView::Top:
        // The action is the opposite of the present state: a pinned post sends "cancelTop", one
        // that is not pinned sends "top".
        return mark(post->deeds->isTop() ? "cancelTop" : "top");
    case PostDetailHeaderView::Wonderful:
        return mark(post->deeds->isWonderful() ? "cancelWonderful" : "wonderful");
    case PostDetailHeaderView::Delete:
        return confirmDeleting();
    case PostDetailHeaderView::DeleteOrReport:
        // Must stay in step with the header's showButtons, which words this button as delete or
        // report by the same test.
        return UserInfo::isMe(post->custId()) ? confirmDeleting() : reportPost();
    case PostDetailHeaderView::SharedItem:
        return openSharedItem(*post, page);
    }
}

// Somebody else may have deleted the post since it was shown.
void PostControls::followDeed(const AsyncTask<>& deed) {
    keepWhile(page, deed).continueWith(this, [this](const AsyncTask<>& ended) {
        // Treats the page like a failed load: the deletion is announced, and the header and the
        // star are hidden.
        if (ended.error().code == Refusal::PostDeleted) showLoadFailure(ended.takeError());
    });
}

// Takes the words that handleHeaderViewEvent sends. "cancelTop" has the prefix and is about the
// top, so it calls setIsTop(false) and reports "取消置顶成功"; "wonderful" has neither, so it calls
// setIsWonderful(true) and reports "加精成功".
void PostControls::marked(const QString& action) {
    const bool isSet = !action.startsWith("cancel");
    const bool isAboutTop = action == "top" || action == "cancelTop";
    isAboutTop ? post->deeds->setIsTop(isSet) : post->deeds->setIsWonderful(isSet);
    ZQHUD::alertWithMessage(QString(isSet ? "" : "取消") + (isAboutTop ? "置顶成功" : "加精成功"));
}

// Nothing is sent before the user confirms. Success then arrives in deleted through the business's
// signal, and a post that is already gone arrives through followDeed.
void PostControls::confirmDeleting() {
    const auto remove = [this] {
        page->view()->endEditing();
        followDeed(topAndWonderfulBusiness->deletePostWithMediaDigestId(post->mediaDigestId));
    };
    askOnSheet(this, "确认要删除贴子吗？", {{"确定", remove}, {"取消"}});
}

void PostControls::deleted() {
    ZQHUD::alertWithMessage("删贴成功...");
    post->deeds->announceDeletion();

    // The user may have gone on meanwhile.
    UINavigationController* navigation = page->navigationController();
    // The page may stand on the stack itself or inside a parent that does, so either counts as
    // being on top. If another page has been opened over it, or it has left the stack, nothing is
    // popped.
    const UIViewController* top = navigation ? navigation->topViewController() : nullptr;
    if (top && (top == page || top == page->parentViewController())) navigation->popViewController(true);
}

void PostControls::reportPost() {
    const bool isBare = (post->isVote() || post->type == BarPostListModel::ReadingActivity) &&
                        post->title.isEmpty() && post->content.isEmpty();
    const QString title = isBare ? "投票贴" : post->title;
    page->report("ARTICLE", QString::number(post->mediaDigestId),
                 post->cardRemark.isEmpty() ? title : post->cardRemark);
}

// The star

void PostControls::showStar(bool isCollected) {
    storeButton->setBackgroundImage(UIImage::imageNamed(isCollected ? "star_hover" : "star"));
}

void PostControls::storePost() {
    if (!isSignedInOrLogIn()) return;
    if (!post) return void(ZQHUD::alertWithMessage("贴子ID为空"));
    // The block captures nothing, so it can report the outcome even when this object has gone.
    ZQStoreUpBusiness::toggle(post->deeds, [](bool isCollected) {
        ZQHUD::alertWithMessage(isCollected ? "收藏成功" : "取消收藏成功");
    });
}

// Coming and going

// Only once: what has been typed or sent since then must not give way to the draft.
void PostControls::pageWillAppear() {
    // exchange returns the old value while setting the new one: the first call sees false and
    // takes up the draft, later ones see true and skip it.
    if (!std::exchange(hasAppeared, true)) page->takeUpDraft(commentDraftKey);
}

void PostControls::pageDidAppear() {
    // The record is shared beyond this page, hence it is filled again at every appearance. Before
    // the post has loaded, the bar's id is emptied and not left as another page set it.
    BuryPointModelWrap& point = BuryPoint::modelWrap();
    point.setWay(BuryPoint::Way::Sharing);
    point.setShowType(BuryPoint::ShowType::Bar);
    point.showTypeID = post ? post->barId : "";
}

#include "moc_PostControls.cpp"
