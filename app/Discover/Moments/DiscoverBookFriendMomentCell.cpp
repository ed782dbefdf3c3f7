/*
 * Shows a moment, which is either a bar post or a channel article, and reports what the user taps
 * on it. The handlers are attached once, when the nib wakes, and look at the model only when they
 * run, so they stay right when the cell is reused. Each setModel ends the old subscription, fills
 * the texts, lets showPost or showArticle do the rest, and then follows the deeds of the new
 * moment. Praise and comment counts reach the footer through that subscription alone.
 */
#include "app/Discover/Moments/DiscoverBookFriendMomentCell.h"

#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQ50API/Discover/MomentRecords.h"
#include "app/ZQ50UI/Widgets/SmallWidgets.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"
#include "platform/ui/components/Collapsible.h"

#include <QDateTime>

REGISTER_CLASS(MomentAuthorView)
REGISTER_CLASS(MomentFooterView)
REGISTER_CLASS(DiscoverBookFriendMomentCell)

void MomentAuthorView::show(const BookFriendMoment& moment, const QString& published) {
    headImageView->setImageWithURL(moment.custImg, UIImage::imageNamed("avatar_64x64"));
    VImageView->setHidden(!isChannelOwner(moment.channelOwner));
    userNameLabel->setText(shownName(moment.custNickName));
    publishLabel->setText(published);
    // createDateLong is a text with milliseconds, so 1500000000123 becomes 1500000000 seconds.
    timeLabel->setText(ZQ50Formater::dateStringWithDate(
        QDateTime::fromSecsSinceEpoch(moment.createDateLong.toLongLong() / 1000)));
}

void MomentFooterView::showSource(const QString& text, const QString& name) {
    NSAttributedString coloured(text);
    // The first two characters, 来自, keep their colour. For 来自频道 the range is {2, 2} and colours
    // 频道; for 来自吧 it is {2, 1}. The text must therefore have at least two characters.
    coloured.addAttribute(NSForegroundColorAttributeName, QColor(35, 144, 236), {2, text.size() - 2});
    fromLabel->setAttributedText(coloured);
    fromButton->setTitle(name);
}

void MomentFooterView::showDeeds(const Deeds& deeds) {
    commentButton->setTitle(ZQ50Formater::stringFromRoundingNumber(deeds.commentCount()));
    praiseButton->setTitle(ZQ50Formater::stringFromRoundingNumber(deeds.praiseCount()));
    praiseButton->setImage(UIImage::imageNamed(deeds.isPraise() ? "faxian_like_pink" : "faxian_like"));
}

// Null when the model holds no BookFriendMoment, which setModel checks before it shows anything.
Ref<BookFriendMoment> DiscoverBookFriendMomentCell::moment() const {
    return refIn<BookFriendMoment>(model());
}

// Every layout must supply authorView and footerView with its buttons, since they are used without
// a null check. Picture views may differ in number.
void DiscoverBookFriendMomentCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    const auto onPress = [this](UIControl* button, const std::function<void()>& act) {
        button->addTarget(this, act, UIControl::TouchUpInside);
    };
    onPress(footerView->praiseButton.get(), [this] { praiseTapped(); });
    onPress(footerView->commentButton.get(), [this] { notifyEvent(Comments, footerView->commentButton); });
    onPress(footerView->fromButton.get(), [this] {
        // The kind of moment is looked up at the tap, because one cell may show a post now and an
        // article later.
        notifyEvent(refIn<ZQBFMPostInfo>(model()) ? SourceOfPost : SourceOfArticle, footerView->fromButton);
    });
    tapGestureSignal(authorView.get()).subscribe(this, [this](auto) { notifyEvent(Author, authorView); });
    for (int index = 0; index < pictureViews.size(); ++index)
        tapGestureSignal(pictureViews[index].get()).subscribe(this, [=, this](auto) {
            notifyEvent(Picture, pictureViews[index], index);
        });
}

void DiscoverBookFriendMomentCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    // This comes before the null check, so that a reused cell stops showing the counts of its
    // former moment even if the new model is no moment.
    following.cancel();
    const Ref<BookFriendMoment> shown = moment();
    if (!shown) return;
    titleLabel->setText(shown->title);
    contentLabel->setText(shown->remark);
    if (const auto post = refIn<ZQBFMPostInfo>(model)) showPost(*post);
    if (const auto article = refIn<ZQBFMArticleInfo>(model)) showArticle(*article);
    following = shown->deeds->follow(this, [this](const Deeds& deeds) { footerView->showDeeds(deeds); });
}

void DiscoverBookFriendMomentCell::showPost(const ZQBFMPostInfo& post) {
    authorView->show(post, "发布了一篇帖子");
    setCollapsed(titleLabel.get(), post.title.isEmpty());
    setCollapsed(contentLabel.get(), post.remark.isEmpty());
    footerView->showSource("来自吧", post.barName);
    for (int index = 0; index < pictureViews.size(); ++index) {
        // A reused cell may still hold the picture of another post, so it is emptied before the
        // new one loads. With three views and one address, the first view loads it and the other
        // two are hidden.
        pictureViews[index]->setImage({});
        pictureViews[index]->setHidden(index >= post.imgList.size());
        if (index < post.imgList.size()) setSmallImageWithURL(pictureViews[index].get(), post.imgList[index]);
    }
    // Only some layouts have a vote view; in the others the field is null.
    if (wordVoteGroupView) wordVoteGroupView->setWordOptionListInfo(post.voteInfo);
    if (imageVoteGroupView) imageVoteGroupView->setImageOptionListInfo(post.voteInfo);
}

void DiscoverBookFriendMomentCell::showArticle(const ZQBFMArticleInfo& article) {
    authorView->show(article, article.type == ArticleKind::BookGuide ? "发布了一篇攻略" : "发布了一篇文章");
    footerView->showSource("来自频道", article.channelTitle);
    // An article has a single picture, so its layout needs at least one picture view.
    pictureViews.first()->setImageWithURL(article.pic1Path, UIImage::imageNamed("logo-pic-244*244"));
}

void DiscoverBookFriendMomentCell::praiseTapped() {
    const bool wasPraised = moment()->deeds->isPraise();
    notifyEvent(Praise, footerView->praiseButton);
    // The praise must change while notifyEvent runs for the bubble to rise; a change that comes
    // later only updates the footer. Taking a praise back, or a tap that changes nothing, gives no
    // bubble.
    if (!wasPraised && moment()->deeds->isPraise())
        footerView->praiseButton->generateBubbleWithImage(UIImage::imageNamed("faxian_like_pink"));
}

#include "moc_DiscoverBookFriendMomentCell.cpp"
