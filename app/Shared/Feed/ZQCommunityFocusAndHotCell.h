/*
 * Declares the feed row with its outlets and the events it sends. The outlets for the large
 * picture, the votes and the activity may be missing from a layout and are tested before use. The
 * author line, title, text and counters are used untested, so every layout has to have them, and
 * one that shows posts needs both badges and the title's trailing constraint as well.
 */
#pragma once

#include "app/Shared/Activities/ActivityDisplayView.h"
#include "app/Shared/Feed/FeedCellViews.h"
#include "app/Shared/Votes/VoteOptionsGroupViews.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"

class ZQBFMArticleInfo;
class ZQBFMPostInfo;
class ZQFirstPageDigestList;

// An item of the recommended feed, or a followed user's article or post. Its layouts (FeedRows.h) differ in
// which of the outlets they have.
class ZQCommunityFocusAndHotCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<FeedAuthorView>, authorView)
    FIELD(Ref<UILabel>, subTitleLabel)
    FIELD(Ref<UILabel>, subDescLabel)
    FIELD(Ref<NSLayoutConstraint>, subTitleTraillingConstraint)
    FIELD(Ref<NSLayoutConstraint>, subDescTopConstraint)
    FIELD(Ref<UIImageView>, jingImage)
    FIELD(Ref<UIImageView>, dingImage)
    FIELD(Ref<UIImageView>, articleOrBooklistImage)
    FIELD(QList<Ref<UIImageView>>, smallImages)
    FIELD(Ref<UILabel>, voteDescLabel)
    FIELD(Ref<UIButton>, voteCountBtn)
    FIELD(Ref<WordVoteOptionsGroupView>, wordVoteGroupView)
    FIELD(Ref<LeftImageVoteOptionsGroupView>, imageVoteGroupView)
    FIELD(Ref<ActivityDisplayView>, activityView)
    FIELD(Ref<FeedCountersView>, countersView)
public:
    // handleFeedCellEvent compares these and CellEvent::Selected with the same number, so a new
    // event must differ from them all.
    enum Event { SourceTapped = 0, AuthorTapped = 1, PraiseTapped = 3 };

    void awakeFromNib() override;
    void setModel(const QVariant& model) override;

private:
    void configureCellByHotModel(const ZQFirstPageDigestList& item);
    void configureCellByPostModel(ZQBFMPostInfo& post);
    void configureCellByArticleModel(ZQBFMArticleInfo& article);
    // With keepsRoom an empty text leaves its label uncollapsed.
    void showTitle(const QString& title, bool keepsRoom);
    void showDescription(const QString& text, bool keepsRoom);
    void showPictures(const QString& single, const QStringList& small);
    void showBadges(const Deeds& deeds);
    void showVote(const ZQBFMPostInfo& post);
    void praiseBtnClicked();

    // following drives the badges and votes the title of the count button; each is cancelled
    // before it is replaced.
    Subscription following, votes;
};
