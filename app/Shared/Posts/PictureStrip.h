#pragma once

#include "app/Services/Posting/Draft.h"
#include "platform/ui/UICollectionView.h"

// Shows the pictures of a draft in a collection view, each with a button that takes it out.
class PictureStrip : public Object, public UICollectionViewDataSource, public UICollectionViewDelegate {
    Q_OBJECT
public:
    enum End { Plain, AddingCell }; // with a cell that picks more

    PictureStrip(const Ref<UICollectionView>& view, const Ref<Draft>& draft, int most, End end = Plain);

    void pick();                            // from the album
    void add(const QList<UIImage>& photos); // as many as have room
    void scrollToLast(bool animated);

private:
    int count() const { return int(draft->pictures().size()); }
    bool isFull() const; // and says so
    void show();

    int numberOfItemsInSection(UICollectionView*, int) override { return count() + (end == AddingCell); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;

    const Ref<UICollectionView> view;
    const Ref<Draft> draft;
    const int most;
    const End end;
    PictureStore::Pictures shown;
};
