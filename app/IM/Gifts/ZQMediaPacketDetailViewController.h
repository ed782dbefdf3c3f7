/*
 * A grid page that gives each entry of groups its own section, with headers and footers sized per
 * section. The flow layout's callbacks read groups and hasUnReceivedBooks, and isUnclaimed
 * combines the two, so both have to describe the same answer whenever the grid reloads.
 */
#pragma once

#include "app/IM/Gifts/GiftGridViewController.h"
#include "app/ZQ50API/Friends/BookGiftPacket.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://SendBook/ZQMediaPacketDetailViewController: who took which books of a packet, and last what is left.
class ZQMediaPacketDetailViewController : public GiftGridViewController, public Routable {
    Q_OBJECT
    FIELD(QString, mediaPacketId)
    FIELD(Ref<UIImageView>, headImgView)
    FIELD(Ref<UILabel>, tetxLabel)
    FIELD(Ref<UILabel>, countLabel) // the giver's message
public:
    Schemes schemes() const override { return {{"mediaPacketId", {Scheme::Optional, "NSString"}}}; }
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;

    int numberOfSectionsInCollectionView(UICollectionView*) override { return int(groups.size()); }
    int numberOfItemsInSection(UICollectionView*, int section) override;
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    Ref<UICollectionReusableView> viewForSupplementaryElement(UICollectionView*, UICollectionElementKind kind,
                                                              const NSIndexPath& path) override;
    QSizeF referenceSizeForHeader(UICollectionView*, UICollectionViewFlowLayout*, int section) override;
    QSizeF referenceSizeForFooter(UICollectionView*, UICollectionViewFlowLayout*, int section) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;

private:
    void updateViews(const ZQMediaPacketDetailRequest& result);
    // The books that nobody has taken sit in the last section, and only when hasUnReceivedBooks is
    // set. With 3 groups and the flag set, section 2 is the unclaimed one; without the flag no
    // section is. With no groups the comparison is against -1, which no section equals.
    bool isUnclaimed(int section) const { return hasUnReceivedBooks && section == groups.size() - 1; }
    QString footerText(int section) const;

    QList<Ref<ZQMediaPacketReceivedItem>> groups;
    bool hasUnReceivedBooks = false;
};
