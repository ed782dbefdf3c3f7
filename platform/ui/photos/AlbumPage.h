#pragma once

#include "platform/ui/UICollectionView.h"
#include "platform/ui/photos/PhotoPage.h"

// The album's photos in a grid. What a tap does is the pickers' to say.
class AlbumPage : public PhotoPage, public UICollectionViewDataSource, public UICollectionViewDelegate {
    Q_OBJECT
public:
    AlbumPage() { setTitle("照片"); }

    UICollectionView* collectionView() const { return grid.get(); }
    void viewDidLoad() override;

protected:
    virtual void photoTapped(const QString& path) = 0;
    // The photo's place among the chosen, from 1; 0 when it is not chosen, -1 where there are no marks.
    virtual int markOf(const QString& /*path*/) const { return -1; }
    void updateMarks();
    void tell(const QString& message);

private:
    int numberOfItemsInSection(UICollectionView*, int) override { return paths.size(); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& place) override;
    QSizeF sizeForItem(UICollectionView*, UICollectionViewFlowLayout*, const NSIndexPath&) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& place) override;
    void sayThatItIsEmpty();

    QStringList paths;
    Ref<UICollectionView> grid;
};
