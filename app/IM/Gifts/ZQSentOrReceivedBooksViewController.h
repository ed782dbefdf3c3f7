/*
 * Declares a page that is data source and delegate of its own grid. viewType must be set before
 * buildData, which translates it for the business; totalBooksCount is copied from there after each
 * load and has no value until an answer came.
 */
#pragma once

#include "app/IM/Gifts/ZQSentOrReceivedBooksBusiness.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UICollectionView.h"

// One of the two lists of ZQMySendBooksViewController.
class ZQSentOrReceivedBooksViewController : public ZQViewController,
                                            public UICollectionViewDataSource,
                                            public UICollectionViewDelegate {
    Q_OBJECT
    FIELD(unsigned, viewType) // 0 the given books, else the received ones
    OBSERVED(std::optional<quint64>, totalBooksCount, setTotalBooksCount)
    FIELD(Ref<UICollectionView>, collectionView)
public:
    void buildData() override;
    void buildUI() override;
    UIView* navigationBarBackground() override { return nullptr; }
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;

    int numberOfItemsInSection(UICollectionView*, int) override { return int(list->books.size()); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    QSizeF sizeForItem(UICollectionView*, UICollectionViewFlowLayout*, const NSIndexPath&) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;

private:
    void showBooks();

    // Made with the page and never replaced. buildData hands the same object to the base class as
    // its business, so both work on one list, and the row count can be asked for before a load.
    const Ref<ZQSentOrReceivedBooksBusiness> list = make<ZQSentOrReceivedBooksBusiness>();
};
