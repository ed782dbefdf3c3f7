#pragma once

#include "app/Shared/Activities/ActivityDisplayView.h"
#include "app/Shared/Votes/VoteOptionsGroupViews.h"
#include "app/ZQ50API/People/OtherCenter.h"
#include "app/ZQ50API/People/Publications.h"
#include "app/ZQ50UI/Motion/ZQBubbleButton.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "app/ZQ50UI/Widgets/SmallWidgets.h"

// The first line of a publication's row: what it is, and its date.
class PublicationHeadView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UILabel>, publishTypeLabel)
    FIELD(Ref<UILabel>, timeLabel)
public:
    PublicationHeadView() { loadView(); }
};

// Its last line: the bar or channel where it stands, and its counts, which it follows.
class PublicationFootView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<ZQIntrinsicButton>, sourceBtn)
    FIELD(Ref<ZQBubbleButton>, scanButton)
    FIELD(Ref<ZQBubbleButton>, commentButton)
    FIELD(Ref<ZQBubbleButton>, praiseButton)
    FIELD(Ref<NSLayoutConstraint>, scanButtonWCons)
    FIELD(Ref<NSLayoutConstraint>, commentButtonWCons)
    FIELD(Ref<NSLayoutConstraint>, praiseButtonWCons)
public:
    PublicationFootView() { loadView(); }
    void showSource(const QString& name, const QColor& color);
    void showCountsOf(const Publication& publication);

private:
    Subscription following;
};

// A post, an article, a channel or a book on another user's page. Each kind has a layout file, which holds
// only the views that the kind shows.
class OtherUserCenterCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<PublicationHeadView>, headView)
    FIELD(Ref<PublicationFootView>, footView)
    FIELD(Ref<UILabel>, subTitleLabel)
    FIELD(Ref<UILabel>, subDescLabel)
    FIELD(Ref<UILabel>, authorLabel)
    FIELD(Ref<UILabel>, subscribeCountLabel)
    FIELD(Ref<UIImageView>, articleOrBooklistImage)
    FIELD(Ref<UIImageView>, channelBGMaskImage)
    FIELD(QList<Ref<UIImageView>>, voteImages)
    FIELD(Ref<UILabel>, voteDescLabel)
    FIELD(Ref<UIButton>, voteCountBtn)
    FIELD(Ref<WordVoteOptionsGroupView>, wordVoteGroupView)
    FIELD(Ref<LeftImageVoteOptionsGroupView>, imageVoteGroupView)
    FIELD(Ref<ActivityDisplayView>, activityView)
    FIELD(Ref<UIImageView>, jingImage)
    FIELD(Ref<UIImageView>, dingImage)
    FIELD(Ref<NSLayoutConstraint>, subTitleTraillingConstraint)
public:
    enum Event { Source = 1, Praise = 2 };

    void awakeFromNib() override;
    void setModel(const QVariant& model) override;

private:
    void showPublication(const Ref<Publication>& publication, const QString& kind);
    void showPost(const Ref<PublishPostModel>& post);
    void showVote(const PublishPostModel& post);
    void showMarks(const Deeds& deeds);
    void showArticle(const Ref<PublishArticleModel>& article);
    void showChannel(const OtherCenterChannelInfoModel& channel);
    void showBook(const OtherCenterBookInfoModel& book);
    void showPicture(UIImageView* view, const QString& address,
                     const QString& placeholder = "logo-pd-750x500");
    void praiseBtnClicked();

    Subscription following, votes;
};
