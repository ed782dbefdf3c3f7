/*
 * Fills the head of a post's page and turns touches into events for its command. awakeFromNib
 * wires the views once; setDetailModel then shows the post's fixed parts and follows its deeds,
 * which keep the counts and the titles of the master's buttons current. Nearly all touches go
 * through tell to whoever set the command; the badge's pop tip is the one thing opened here.
 */
#include "app/Shared/Posts/PostDetailHeaderView.h"

#include "app/Common/UserInfo.h"
#include "app/Links/BarPages.h"
#include "app/Links/PersonTaps.h"
#include "app/Services/WebPages/Body/HTMLBody.h"
#include "app/Shared/PopTip/PopTip.h"
#include "app/Shared/Posts/PraiseAndCommentsCountCell.h"
#include "app/Shared/Posts/SharedItem.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "app/ZQFramework/Network/ZQNetworkParam.h"
#include "app/ZQFramework/NewDay.h"
#include "platform/core/Bundle.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(PostDetailHeaderView)

void PostDetailHeaderView::awakeFromNib() {
    UIView::awakeFromNib();
    if (contentWebView) {
        contentWebView->setScrollEnabled(false);
        contentWebView->setOpaque(false);
        contentWebView->takeNoDrawings();
    }

    // Skips views that the layout leaves out, and ignores taps until there is a post. Interaction
    // has to be switched on because labels and image views take no touches by default.
    const auto onTap = [this](UIView* view, const std::function<void(UIView*)>& react) {
        if (!view) return;
        view->setUserInteractionEnabled(true);
        tapGestureSignal(view).subscribe(this, [=, this](auto*) {
            if (post) react(view);
        });
    };
    const auto toAuthor = [this](UIView* view) { tell(Author, view); };
    onTap(headImageView.get(), toAuthor);
    onTap(nameLabel.get(), toAuthor);
    onTap(lookOverSuperView.get(), [this](UIView* strip) { tell(SharedItem, strip); });
    onTap(titleImageView.get(), [this](UIView* badge) {
        if (post->userBaseInfo) showPopTipWithLevel(badge, post->userBaseInfo->barOwnerLevel);
    });

    // Tests neither button nor post, unlike onTap: the four buttons are expected in every layout,
    // and whoever receives the event has to check that there is a post.
    const auto onPress = [this](UIButton* button, Event event) {
        button->addTarget(
            this, [=, this] { tell(event, button); }, UIControl::TouchUpInside);
    };
    onPress(topButton.get(), Top);
    onPress(perfectButton.get(), Wonderful);
    onPress(deleteButton.get(), Delete);
    onPress(deleteMyButton.get(), DeleteOrReport);
    // A page left open past midnight would otherwise keep the wording of the day before.
    NotificationCenter::shared().addObserver(this, NewDayNotification, [this](const Notification&) {
        if (post) showTime();
    });
}

void PostDetailHeaderView::tell(Event event, UIView* sender) {
    // The event travels as a plain int, so that the receiver can read it with toInt: Author is 9,
    // Top 10 and so on up to SharedItem, 14.
    if (command) command->execute(QVariant::fromValue(Tuple::of(Ref(this), int(event), Ref(sender))));
}

void PostDetailHeaderView::setDetailModel(const Ref<BarPostListModel>& model) {
    if (!model) return;
    post = model;
    showAuthor();
    showTime();
    // A vote titled "A" is shown as "［投票］A"; a title that already contains the mark is left as it
    // is, so the mark does not appear twice.
    const QString mark = "［投票］";
    titleLabel->setText((post->isVote() && !post->title.contains(mark) ? mark : "") + post->title);
    showButtons();
    if (contentWebView) showBody();
    showOrigins();
    // The same header may be given a post again after a reload, so the former subscription ends
    // first.
    following.cancel();
    following = post->deeds->follow(this, [this](const Deeds& deeds) { showDeeds(deeds); });
}

void PostDetailHeaderView::showTime() {
    timeLabel->setText(
        ZQ50Formater::dateStringWithDate(QDateTime::fromMSecsSinceEpoch(post->lastModifiedDateMsec)));
}

void PostDetailHeaderView::showAuthor() {
    // An empty author stands in for a missing one, so that name, badge and picture are reset and
    // nothing of an earlier post remains.
    const Ref<UserBaseInfo> author = post->userBaseInfo ? post->userBaseInfo : make<UserBaseInfo>();
    nameLabel->setText(shownName(author->nickName));
    setLeadsToPerson(*nameLabel, post->custId());
    setLeadsToPerson(*headImageView, post->custId());
    titleImageView->setImage(barManagerBadge(author->barOwnerLevel));
    headImageView->setImageWithURL(author->custImg, UIImage::imageNamed("avatar_120x120"));
    vImageView->setHidden(!isChannelOwner(author->channelOwner));
}

void PostDetailHeaderView::showDeeds(const Deeds& deeds) {
    // The titles name what a press will do, not how things stand: a pinned post offers "取消置顶".
    topButton->setTitle(deeds.isTop() ? "取消置顶" : "置顶");
    perfectButton->setTitle(deeds.isWonderful() ? "取消加精" : "加精");
    if (praiseLable) praiseLable->setText(PostCounts::praise(deeds.praiseCount()));
    if (commentLabel) commentLabel->setText(PostCounts::comments(deeds.commentCount()));
    if (viewsLabel) viewsLabel->setText(PostCounts::views(deeds.readCount()));
}

// The bar's master gets the strip with three buttons, which can delete any post, his own included.
// Everybody else gets the single button, worded as delete on their own post and as report on
// another's.
void PostDetailHeaderView::showButtons() {
    const bool isMaster = UserInfo::isMe(post->barHostCustId);
    topView->setHidden(!isMaster);
    deleteMyButton->setHidden(isMaster);
    deleteMyButton->setTitle(UserInfo::isMe(post->custId()) ? "删除" : "举报");
}

// The web view gives a base in the bundle an origin without any files; only the query is left of it.
void PostDetailHeaderView::showBody() {
    QUrl base = QUrl::fromLocalFile(Bundle::path());
    base.setQuery("deviceType=" + ZQNetworkParam::commonParameters().value("deviceType").toString());
    contentWebView->loadHTMLString(changeFontWithHtmlString(post->content), base);
}

QString PostDetailHeaderView::changeFontWithHtmlString(const QString& html) const {
    // May be called before there is a post, in which case the text is taken as that of an ordinary
    // one.
    const bool sharesBook =
        post && (post->type == BarPostListModel::SharedBook || post->type == BarPostListModel::SharedSale);
    HTMLBody body;
    body.script = HTMLBody::scriptStyling(".bodyContent", "1.0em", "#474747");
    // For a shared book or sale, a line break goes in before every picture, so that each starts on
    // a new line. The replacing is done on a copy because replace changes the string in place.
    return body.pageOf(sharesBook ? QString(html).replace("<img", "<br/><img") : html);
}

void PostDetailHeaderView::showOrigins() {
    if (lookOverSuperView) {
        lookOverBookOrPostLabel->setText(sharedItemTitle(*post));
        // A post that shares nothing has an empty title here, and its strip gives up its room.
        setCollapsed(lookOverSuperView.get(), lookOverBookOrPostLabel->text().isEmpty());
    }
    if (!comeFromButton) return;
    // Reads comeFrom just this once per post, which is why it must be set beforehand. The way to
    // the bar is left out for a reader who came from there.
    comeFromButton->setHidden(comeFrom == PostOrigin::Bar || post->barName.isEmpty());
    const QString from = "来自：";
    NSAttributedString title(from + post->barName);
    // Colours the bar's name alone: the prefix has 3 characters, so a name of 4 is coloured from
    // position 3 over a length of 4.
    title.addAttribute(NSForegroundColorAttributeName, QColor(35, 144, 236),
                       {from.size(), post->barName.size()});
    comeFromButton->setAttributeTitle(title);
}

#include "moc_PostDetailHeaderView.cpp"
