#pragma once

#include "app/Shared/Books/ZQCloudShelfBookCell.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UICollectionView.h"

// A gift page with covers, three in a row, below a red bar.
class GiftGridViewController : public ZQViewController,
                               public UICollectionViewDataSource,
                               public UICollectionViewDelegate {
    Q_OBJECT
    FIELD(Ref<UICollectionView>, collectionView)
public:
    static constexpr QColor giftColor{252, 103, 90};

    void buildUI() override;
    Q_SLOT void mySendBooksBtnClicked();

    QSizeF sizeForItem(UICollectionView*, UICollectionViewFlowLayout*, const NSIndexPath&) override;
    UIEdgeInsets insetForSection(UICollectionView*, UICollectionViewFlowLayout*, int) override;
    double minimumInteritemSpacingForSection(UICollectionView*, UICollectionViewFlowLayout*, int) override;

protected:
    // With a check mark only for a book that can be chosen.
    Ref<ZQCloudShelfBookCell> bookCell(const QString& title, const QString& cover,
                                       std::optional<bool> isChosen = {});
    void showChoice(qsizetype count, const QString& titleWithoutChoice);
};
