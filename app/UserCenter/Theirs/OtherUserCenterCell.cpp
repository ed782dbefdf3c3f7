/*
 * Fills the rows for the posts, articles, channels and books of another user. setModel finds out
 * the model's type and hands it to the matching show method; posts and articles share
 * showPublication for the head, the foot, the texts and the marks. Counts, marks and votes are not
 * just set but followed, so they change while the row is on screen. A cell may get a new model at
 * any time, so each subscription is cancelled before the next one begins. Views that a layout
 * leaves out are null, and shared helpers check for that.
 */
#include "app/UserCenter/Theirs/OtherUserCenterCell.h"

#include "app/Shared/Votes/VoteStatus.h"
#include "app/UserCenter/Lists/ZQFromView.h"
#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQ50UI/Widgets/CountButton.h"
#include "platform/core/Classes.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(PublicationHeadView)
REGISTER_CLASS(PublicationFootView)
REGISTER_CLASS(OtherUserCenterCell)

namespace {
// A null label means that the layout has none. A text that is empty collapses the label, so a row
// used again must pass through here to open it once more.
void showOrCollapse(UILabel* label, const QString& text) {
    if (!label) return;
    label->setText(text);
    setCollapsed(label, text.isEmpty());
}
}

void PublicationFootView::showSource(const QString& name, const QColor& color) {
    sourceBtn->setTitle(name);
    sourceBtn->setHidden(name.isEmpty());
    // The qualified call runs UIView's own method, even if the button's class overrides it.
    sourceBtn->UIView::setBackgroundColor(color);
}

void PublicationFootView::showCountsOf(const Publication& publication) {
    // Ends the tie to the publication shown before, whose later changes would otherwise overwrite
    // the counts of this one.
    following.cancel();
    following = publication.deeds->follow(this, [this](const Deeds& deeds) {
        showCount(*scanButton, *scanButtonWCons, deeds.readCount(), 25);
        showCount(*commentButton, *commentButtonWCons, deeds.commentCount(), 20);
        showCount(*praiseButton, *praiseButtonWCons, deeds.praiseCount(), 20);
        praiseButton->setSelected(deeds.isPraise());
    });
}

void OtherUserCenterCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    // Layouts without a foot have no buttons to connect. The targets are added here and not in
    // setModel, which runs again for each new model and would add them anew.
    if (!footView) return;
    footView->sourceBtn->addTarget(
        this, [this] { notifyEvent(Source); }, UIControl::TouchUpInside);
    footView->praiseButton->addTarget(
        this, [this] { praiseBtnClicked(); }, UIControl::TouchUpInside);
}

void OtherUserCenterCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    // Each cast gives null unless the model is of that type, so the first match decides and a
    // model of no listed type changes nothing further.
    if (const auto post = refIn<PublishPostModel>(model)) return showPost(post);
    if (const auto article = refIn<PublishArticleModel>(model)) return showArticle(article);
    if (const auto channel = refIn<OtherCenterChannelInfoModel>(model)) return showChannel(*channel);
    if (const auto book = refIn<OtherCenterBookInfoModel>(model)) return showBook(*book);
}

void OtherUserCenterCell::showPublication(const Ref<Publication>& publication, const QString& kind) {
    headView->publishTypeLabel->setText(kind);
    headView->timeLabel->setText(listedDateText(publication->createDateLong));
    showOrCollapse(subTitleLabel.get(), publication->title);
    showOrCollapse(subDescLabel.get(), publication->remark);
    footView->showCountsOf(*publication);
    // Apart from the foot's subscription, which serves the counts, this one serves the marks. It
    // is cancelled even where the layout has no mark to show.
    following.cancel();
    if (jingImage)
        following = publication->deeds->follow(this, [this](const Deeds& deeds) { showMarks(deeds); });
}

void OtherUserCenterCell::showPost(const Ref<PublishPostModel>& post) {
    const bool isVote =
        post->postType == BarPostListModel::WordVote || post->postType == BarPostListModel::ImageVote;
    showPublication(post, isVote ? "发布了一条投票" : "发布了一篇帖子");
    footView->showSource(post->barName, {160, 209, 65});
    showPicture(articleOrBooklistImage.get(), post->smallPic1Path);
    // One address for each view in voteImages, in the same order, so a layout may hold three such
    // views at most. A template cell skips the loop and loads no pictures.
    const QStringList thumbnails{post->smallPic1Path, post->smallPic2Path, post->smallPic3Path};
    for (qsizetype index = 0; index < voteImages.size() && !isTemplateLayoutCell; ++index) {
        voteImages[index]->setHidden(thumbnails[index].isNull());
        setSmallImageWithURL(voteImages[index].get(), thumbnails[index]);
    }
    // The label is what tells a vote's layout from the others; showVote relies on the other vote
    // views being there, too.
    if (voteDescLabel) showVote(*post);
    if (activityView) activityView->setActivityModel(post->planActivityInfo);
}

void OtherUserCenterCell::showVote(const PublishPostModel& post) {
    // A vote's layout holds either the group for words or the one for pictures. Where the first is
    // missing, the second is used without a further check.
    if (wordVoteGroupView) {
        wordVoteGroupView->setHidden(!post.voteInfo);
        wordVoteGroupView->setWordOptionListInfo(post.voteInfo);
    } else {
        imageVoteGroupView->setHidden(!post.voteInfo);
        imageVoteGroupView->setImageOptionListInfo(post.voteInfo);
    }
    // A post without vote information hides its group and counts 0 options.
    voteDescLabel->setAttributedText(totalOptionLabelTextAttibute(
        post.voteInfo ? post.voteInfo->items.size() : 0, qint64(post.deadline), "个投票选项"));
    // The former post's vote count must not reach this row's button any more.
    votes.cancel();
    votes =
        followVoteCount(post.voteInfo, this, [this](const QString& count) { voteCountBtn->setTitle(count); });
}

void OtherUserCenterCell::showMarks(const Deeds& deeds) {
    constexpr double afterTitle[] = {10, 40, 64}; // by the number of marks
    jingImage->setHidden(!deeds.isWonderful());
    // Hiding alone would keep the mark's room, so it is collapsed as well.
    setCollapsed(jingImage.get(), !deeds.isWonderful());
    dingImage->setHidden(!deeds.isTop());
    // The two truth values add up to an index of 0, 1 or 2. The title thus ends 10 before the edge
    // without marks, 40 with one and 64 with both.
    subTitleTraillingConstraint->setConstant(-afterTitle[deeds.isWonderful() + deeds.isTop()]);
}

void OtherUserCenterCell::showArticle(const Ref<PublishArticleModel>& article) {
    // Guides and articles differ only in the words of the heading and the colour of the source.
    const bool isGuide = article->newType == ArticleKind::BookGuide;
    showPublication(article, isGuide ? "发布了一条攻略" : "发布了一篇文章");
    footView->showSource(article->channelTitle, isGuide ? QColor(246, 142, 20) : QColor(96, 189, 242));
    showPicture(articleOrBooklistImage.get(), article->pic1Path);
}

// A channel has no head, foot or deeds to follow, so showPublication is left out. Its icon serves
// twice, as the picture and in the background.
void OtherUserCenterCell::showChannel(const OtherCenterChannelInfoModel& channel) {
    showOrCollapse(subTitleLabel.get(), channel.title);
    subDescLabel->setText(channel.descriptionContent);
    subscribeCountLabel->setText(QString::number(channel.subNumber.toLongLong()));
    showPicture(articleOrBooklistImage.get(), channel.icon);
    showPicture(channelBGMaskImage.get(), channel.icon);
}

// Title, author and description each collapse when empty. The cover has a placeholder of its own
// in place of the default one.
void OtherUserCenterCell::showBook(const OtherCenterBookInfoModel& book) {
    showOrCollapse(subTitleLabel.get(), book.title);
    showOrCollapse(authorLabel.get(), book.authorPenname);
    showOrCollapse(subDescLabel.get(), book.descs);
    showPicture(articleOrBooklistImage.get(), book.coverPic, "bookcover-182x260");
}

void OtherUserCenterCell::showPicture(UIImageView* view, const QString& address, const QString& placeholder) {
    // A layout without this view is passed over, and a template cell starts no loading.
    if (view && !isTemplateLayoutCell) view->setImageWithURL(address, UIImage::imageNamed(placeholder));
}

// The page sends the praise, which shows in the counts.
void OtherUserCenterCell::praiseBtnClicked() {
    // Read before the event goes out, because the page's handling can change the button through
    // the deeds that the foot follows.
    const bool wasPraised = footView->praiseButton->isSelected();
    notifyEvent(Praise);
    // Bubbles rise only when the button went from unpraised to praised during the event. If the
    // praise was there before, or has not taken effect by now, there are none.
    if (!wasPraised && footView->praiseButton->isSelected())
        footView->praiseButton->generateBubbleWithImage(UIImage::imageNamed("faxian_like_pink"));
}

#include "moc_OtherUserCenterCell.cpp"
