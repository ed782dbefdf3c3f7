/*
 * Declares the rows of the sub-home and the event numbers by which they report taps. Rows with
 * several items send an event with the tapped item, while single-item rows leave the tap to the
 * table's own selection. The strip rows share a base that makes the cell the data source and
 * delegate of its collection view, and differ in the list they keep and in how a position maps to
 * it.
 */
#pragma once

#include "app/Home/SubHome/SectionModels.h"
#include "app/Shared/Activities/ActivityDisplayView.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/CAGradientLayer.h"
#include "platform/ui/UICollectionView.h"
#include "platform/ui/UICollectionViewCell.h"
#include "platform/ui/components/BannerView.h"

// What the cells of the sub-home tell. The item that was tapped follows the sender.
namespace SubHomeEvent {
// SubHomeController handles these in one switch with CellEvent::Selected, so a new number must
// differ from that one too. The type of the item belongs to the number: the page casts it
// accordingly.
enum { Bar = 0, Channel = 1, Reviewer = 3, ReviewedBook = 4, BannerPicture = 6, Tag = 7 };
}

// A row of banner pictures; a tap sends the Banner at the tapped index.
class BannerCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<BannerView>, bannerView)
public:
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;

private:
    // In the order of the pictures, so that an index from bannerView finds its banner.
    QList<Ref<Banner>> banners;
};

// A section's heading: an image and a title whose colour is chosen from the words in it.
class SectionTitleCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, titleImageView)
    FIELD(Ref<UILabel>, titleLabel)
public:
    void setModel(const QVariant& model) override;
};

// A row with a strip of cards.
class StripCell : public ZQ50TableViewCell,
                  public UICollectionViewDataSource,
                  public UICollectionViewDelegate {
    Q_OBJECT
    FIELD(Ref<UICollectionView>, collectionView)
public:
    // Subclasses that override this must call it, or the strip gets neither cards nor taps.
    void awakeFromNib() override;
};

// A channel as a card in a strip: picture, title, owner and number of subscribers. It keeps no
// model, so ChannelCell looks up a tapped channel by its position.
class ChannelCollectionCell : public UICollectionViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, imageView)
    FIELD(Ref<UILabel>, channelBriefLabel)
    FIELD(Ref<UILabel>, channelOwnerLabel)
    FIELD(Ref<UILabel>, subscribeCountLabel)
    FIELD(Ref<UIImageView>, vImage)
public:
    void setModel(const ChannelList& channel);
};

class ChannelCell : public StripCell {
    Q_OBJECT
public:
    void setModel(const QVariant& model) override;

    int numberOfItemsInSection(UICollectionView*, int) override { return channels.size(); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView* strip, const NSIndexPath& path) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;

private:
    // Backs the strip directly, item for item; change it only together with a reload.
    QList<Ref<ChannelList>> channels;
};

// A group of bars: the first as a large picture, the others in the strip.
class BarCell : public StripCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, bigBarTitlLabel)
    FIELD(Ref<UIImageView>, barBigImageView)
    FIELD(Ref<UIView>, labelSuperView)
public:
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;

    // One less than the bars, as the first is shown large. The lower bound keeps an empty group at
    // 0 instead of -1.
    int numberOfItemsInSection(UICollectionView*, int) override { return qMax<int>(bars.size() - 1, 0); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView* strip, const NSIndexPath& path) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;

private:
    // Includes the large first bar, so position n of the strip is bars[n + 1].
    QList<Ref<BarContentModel>> bars;
};

// One or two tags, side by side.
class ActiveTagCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIView>, leftSuperView)
    FIELD(Ref<UILabel>, titleLabel1)
    FIELD(Ref<UILabel>, contentLabel1)
    FIELD(Ref<UIView>, rightSuperView)
    FIELD(Ref<UILabel>, titleLabel2)
    FIELD(Ref<UILabel>, contentLabel2)
    FIELD(Ref<NSLayoutConstraint>, topConstraint)
public:
    // An empty list is stored but changes nothing on screen; taps are then ignored by tagTapped().
    void setModel(const QVariant& model) override;

    Q_SLOT void leftTapped() { tagTapped(0, leftSuperView); }
    Q_SLOT void rightTapped() { tagTapped(1, rightSuperView); }

private:
    // Sends the tag at the position, 0 for left and 1 for right, with the half as the sender; does
    // nothing if there is no such tag.
    void tagTapped(int position, const Ref<UIView>& half);

    QList<Ref<TaglinkList>> tags;
};

// A tap on its text is one on the row.
class MoreCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, moreLabel)
public:
    void setModel(const QVariant& model) override;
};

// Shows the plan activity of a BarPostListModel. The post itself stays the row's model, and its id
// is what a selection opens.
class ReadActivtiyInDiscoverCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<ActivityDisplayView>, activityDisplayView)
public:
    void setModel(const QVariant& model) override;
};
