#pragma once

#include "app/ZQ50API/Start/InterestTags.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UICollectionView.h"

// Asks a new reader for their interests, over the whole screen and its bars, and brings books and bars for
// them. It is offered at each start until a choice has reached the server; whatever fails or takes too long
// lets the reader go on.
class ColdStartTagSelectionView : public UIView,
                                  public UICollectionViewDataSource,
                                  public UICollectionViewDelegate {
    Q_OBJECT
    FIELD(Ref<UICollectionView>, tagCollection)
    FIELD(Ref<UIButton>, btnFinish)
public:
    static AsyncTask<> showColdStartView(); // ends when the page has gone
    static bool hasShowedColdStartView();

    int numberOfItemsInSection(UICollectionView*, int) override { return tagList.size(); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;

    Q_SLOT void onClickSubmitButton();

private:
    void buildUI();
    void loadTags();
    void removeColdStartPage();

    QList<Ref<RecommendTagInfo>> tagList;
    QStringList selectedTagIds; // in the order of choosing
    AsyncTask<> gone;
};
