/*
 * A one-section grid over the books of a packet, in which the page keeps the ticks and its
 * business keeps the books and their statuses. Cells and taps index straight into packet->books,
 * so the grid has to be reloaded whenever that list is replaced.
 */
#pragma once

#include "app/IM/Gifts/GiftGridViewController.h"
#include "app/IM/Gifts/ZQSelectMediaPacketBooksBusiness.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://SendBook/ZQSelectMediaPacketBooksViewController: the receiver of a packet picks books and takes them.
class ZQSelectMediaPacketBooksViewController : public GiftGridViewController, public Routable {
    Q_OBJECT
    FIELD(QString, mediaPacketId)
    FIELD(Ref<UIButton>, button)
public:
    Schemes schemes() const override { return {{"mediaPacketId", {Scheme::Optional, "NSString"}}}; }
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;

    Q_SLOT void buttonClicked();

    int numberOfItemsInSection(UICollectionView*, int) override { return int(packet->books.size()); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;

private:
    void startChoosing();
    void updateTitle();
    void showOutcome(qsizetype received);

    // Made with the page and never exchanged, so the callbacks can use it without a null check.
    const Ref<ZQSelectMediaPacketBooksBusiness> packet = make<ZQSelectMediaPacketBooksBusiness>();
    // Media ids rather than positions, in the order in which they were ticked; receive is given
    // this list as it stands.
    QStringList selectedIds;
};
