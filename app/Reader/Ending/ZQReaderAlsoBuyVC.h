#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"
#include "platform/ui/UICollectionView.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UIPageControl.h"
#include "platform/ui/UIViewController.h"

// The books that buyers of a book have also bought, batch by batch, in pages of three.
class ZQReaderAlsoBuyVC : public UIViewController,
                          public UICollectionViewDataSource,
                          public UICollectionViewDelegate {
    Q_OBJECT
    FIELD(QString, productId) // set before the view loads
    FIELD(Ref<UIView>, content)
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UICollectionView>, collectionView)
    FIELD(Ref<UIPageControl>, pageControl)
public:
    void setIsNightMode(bool isNightMode);
    Q_SLOT void refresh(); // the next batch; after the last one the first
    Q_SIGNAL void didClickedBook(const QString& productId, const QString& saleId, int bookType);

    void viewDidLoad() override;

private:
    void requestDatas();
    void finishedRequestDatas(const QVariantMap& data);
    void updateSubviewColor();
    void cellSelected(UIControl* button);
    double itemSpacing() const;
    int pageCount() const;

    int numberOfItemsInSection(UICollectionView*, int) override { return int(books.size()); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    UIEdgeInsets insetForSection(UICollectionView*, UICollectionViewFlowLayout*, int) override;
    double minimumLineSpacingForSection(UICollectionView*, UICollectionViewFlowLayout*, int) override {
        return itemSpacing();
    }
    void scrollViewDidScroll(UIScrollView*) override;

    const Ref<ZQBusiness> business = make<ZQBusiness>();
    QVariantList books;
    int end = 0; // how many have come so far
    int total = 0;
    bool nightMode = false;
};
