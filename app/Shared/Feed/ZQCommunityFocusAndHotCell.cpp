/*
 * Fills a feed row from one of three record types and turns the taps in it into numbered events.
 * setModel picks the configure method by the type of the model. Each method first sets the title
 * and the text, which a template layout cell needs too, and for any other cell goes on to the
 * author, the pictures and the counters. Rows are reused, so what an earlier item left behind has
 * to be overwritten, collapsed or cancelled.
 */
#include "app/Shared/Feed/ZQCommunityFocusAndHotCell.h"

#include "app/Shared/Votes/VoteStatus.h"
#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQ50API/Discover/MomentRecords.h"
#include "app/ZQ50API/Feed/FirstPage.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "platform/core/Classes.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(ZQCommunityFocusAndHotCell)

namespace {
constexpr double gapBelowFeedTitle = 6;
}

void ZQCommunityFocusAndHotCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    authorView->sourceBtn->addTarget(
        this, [this] { notifyEvent(SourceTapped); }, UIControl::TouchUpInside);
    tapGestureSignal(authorView->typeActionImage.get()).subscribe(this, [this](auto) {
        notifyEvent(AuthorTapped);
    });
    countersView->praiseButton->addTarget(
        this, [this] { praiseBtnClicked(); }, UIControl::TouchUpInside);
}

void ZQCommunityFocusAndHotCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    // The types exclude one another, so one method runs at most. For a model of another type none
    // does.
    if (const auto item = refIn<ZQFirstPageDigestList>(model)) configureCellByHotModel(*item);
    if (const auto post = refIn<ZQBFMPostInfo>(model)) configureCellByPostModel(*post);
    if (const auto article = refIn<ZQBFMArticleInfo>(model)) configureCellByArticleModel(*article);
}

void ZQCommunityFocusAndHotCell::configureCellByHotModel(const ZQFirstPageDigestList& item) {
    ZQFirstPageDigest& card = *item.digest;
    const bool isGuide = card.type == ArticleKind::BookGuide;
    // A guide keeps the room for its title even when the title is empty.
    showTitle(card.cardTitle, isGuide);
    showDescription(card.cardRemark, false);
    if (isTemplateLayoutCell) return;
    authorView->showAuthor(item.user->nickNameAll, item.user->custImg,
                           isChannelOwner(item.user->channelOwner));
    authorView->showSource(item.channel->title, isGuide ? FeedAuthorView::Guide : FeedAuthorView::Channel);
    showPictures(card.pic1Path, {card.smallPic1Path, card.smallPic2Path, card.smallPic3Path});
    countersView->showCounts(*card.deeds);
}

void ZQCommunityFocusAndHotCell::configureCellByPostModel(ZQBFMPostInfo& post) {
    showTitle(post.title, false);
    showDescription(post.remark, false);
    // Badges, votes and the activity come before the template check because they take part in the
    // layout of the row. The earlier subscription is cancelled first, or another post's deeds
    // could still change these badges.
    following.cancel();
    following = post.deeds->follow(this, [this](const Deeds& deeds) { showBadges(deeds); });
    showVote(post);
    if (activityView) activityView->setActivityModel(post.planActivityInfo);
    if (isTemplateLayoutCell) return;
    const bool isOfColumn = post.type == ArticleKind::DailyArticle || post.type == ArticleKind::EarlyChapters;
    authorView->showAuthor(post.custNickName, post.custImg, isChannelOwner(post.channelOwner));
    // A column's post names no bar; the empty title hides the source button.
    authorView->showSource(isOfColumn ? QString() : post.barName, FeedAuthorView::Bar);
    // value(0) gives an empty address for a post without pictures, which clears the large picture.
    showPictures(post.imgList.value(0), post.imgList);
    countersView->showCounts(*post.deeds);
}

void ZQCommunityFocusAndHotCell::configureCellByArticleModel(ZQBFMArticleInfo& article) {
    const bool isGuide = article.type == ArticleKind::BookGuide;
    showTitle(article.title, isGuide);
    // Unlike the other two kinds, an article keeps the room for its text when there is none.
    showDescription(article.remark, true);
    if (isTemplateLayoutCell) return;
    authorView->showAuthor(article.custNickName, article.custImg, isChannelOwner(article.channelOwner));
    authorView->showSource(article.channelTitle, isGuide ? FeedAuthorView::Guide : FeedAuthorView::Channel);
    showPictures(article.pic1Path, {article.smallPic1Path, article.smallPic2Path, article.smallPic3Path});
    countersView->showCounts(*article.deeds);
}

void ZQCommunityFocusAndHotCell::showTitle(const QString& title, bool keepsRoom) {
    const bool collapses = title.isEmpty() && !keepsRoom;
    subTitleLabel->setText(title);
    setCollapsed(subTitleLabel.get(), collapses);
    // The gap goes together with the title; otherwise a row without one would start 6 too low.
    subDescTopConstraint->setConstant(collapses ? 0 : gapBelowFeedTitle);
}

void ZQCommunityFocusAndHotCell::showDescription(const QString& text, bool keepsRoom) {
    subDescLabel->setText(text);
    setCollapsed(subDescLabel.get(), text.isEmpty() && !keepsRoom);
}

// An empty address is set too: it takes the earlier row's picture away.
void ZQCommunityFocusAndHotCell::showPictures(const QString& single, const QStringList& small) {
    if (articleOrBooklistImage)
        articleOrBooklistImage->setImageWithURL(single, UIImage::imageNamed("firstbite750*500"));
    // Goes by the views, not the addresses: with one address and three views the last two are
    // emptied, and addresses beyond the views are ignored.
    for (int position = 0; position < smallImages.size(); ++position) {
        UIImageView* view = smallImages[position].get();
        // A load begun for the earlier row could otherwise finish late and put its picture into
        // this one.
        view->cancelCurrentImageLoad();
        view->setImage({});
        // value() is empty past the end of the list, so small[position] is reached only for an
        // index that exists.
        if (!small.value(position).isEmpty()) setSmallImageWithURL(view, small[position]);
    }
}

void ZQCommunityFocusAndHotCell::showBadges(const Deeds& deeds) {
    jingImage->setHidden(!deeds.isWonderful());
    setCollapsed(jingImage.get(), !deeds.isWonderful());
    dingImage->setHidden(!deeds.isTop());
    static constexpr double roomForBadges[] = {10, 40, 64};
    // The two flags add up to the index: no badge leaves 10, one of either kind 40, both 64. The
    // constant is negative to pull the end of the title inwards.
    subTitleTraillingConstraint->setConstant(-roomForBadges[deeds.isWonderful() + deeds.isTop()]);
}

void ZQCommunityFocusAndHotCell::showVote(const ZQBFMPostInfo& post) {
    // Layouts without this label have no vote to show. Those with it need a post whose voteInfo is
    // set, as its items are counted below.
    if (!voteDescLabel) return;
    if (wordVoteGroupView) wordVoteGroupView->setWordOptionListInfo(post.voteInfo);
    if (imageVoteGroupView) imageVoteGroupView->setImageOptionListInfo(post.voteInfo);
    // The count of an earlier post's vote must no longer reach the button.
    votes.cancel();
    votes =
        followVoteCount(post.voteInfo, this, [this](const QString& count) { voteCountBtn->setTitle(count); });
    voteDescLabel->setAttributedText(
        totalOptionLabelTextAttibute(post.voteInfo->items.size(), post.deadline, "个投票选项"));
}

// Whoever sends the praise changes the record, which the counters follow.
void ZQCommunityFocusAndHotCell::praiseBtnClicked() {
    // The state is read before and after the event, so the heart rises only if the praise was
    // recorded while notifyEvent ran. A praise that was refused, or was there already, shows
    // nothing.
    const bool wasPraised = countersView->praiseButton->isSelected();
    notifyEvent(PraiseTapped);
    if (!wasPraised && countersView->praiseButton->isSelected()) countersView->celebratePraise();
}

#include "moc_ZQCommunityFocusAndHotCell.cpp"
