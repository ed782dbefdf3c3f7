/*
 * Declares the page that picks a bar for a share. The table listens to shownRows, which showRows
 * feeds with either the list or the search result, so both use the same cells and the same tap
 * handler. A share runs from handleSquareCell_listEvent through shareToBookBar to finishShare.
 */
#pragma once

#include "app/BookBar/Sharing/ZQMyBarBusiness.h"
#include "app/BookBar/Square/SquareCell_list.h"
#include "app/Services/Posting/BarUpLoadImageBusiness.h"
#include "app/Shared/Sharing/Card/ShareCardOverlay.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQ50UI/Widgets/ZQShareSearchMaskView.h"
#include "app/ZQFramework/Route/Scheme.h"

// xib://ShareToBarListController: the user's bars, to be searched. In the one that is picked, what is shared
// becomes a post.
class ShareToBarListController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(Ref<ShareInfo>, shareInfo)
    FIELD(QVariantMap, originInfoDic) // "title" and "summary", as they were before they were worded for bars
    FIELD(Ref<UIView>, searchEntryBar)
    FIELD(Ref<NSLayoutConstraint>, tableTop)
    FIELD(Ref<UIView>, dimmingView)
public:
    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    void viewWillAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;
    void loadData(const QVariant& cursor) override;
    // Emits the complete set of rows each time, not just the new page.
    Signal<CellViewModels> tableViewDataSourceSignal() override { return shownRows.signal(); }
    ZQPromptMetadata promptMetadataForError(int code) override;

    Q_SLOT void showTopSearchView();
    Q_SLOT void tapInBGView();
    Q_SLOT void handleSquareCell_listEvent(SquareCell_list* cell, const NSIndexPath&, int event, UIView*);

private:
    void showRows();
    void buildSearchHeader();
    // The one place that switches header, dimming, navigation bar and table top, so that they
    // can't drift apart.
    void setSearching(bool isSearching);
    void searchBarWithString(const QString& text);
    void forgetSearch();

    void shareToBookBar(const Ref<MyBarModel>& bar);
    // Ends at once when there is no picture to upload.
    AsyncTask<> uploadPictureOfBook();
    AsyncTask<> shareContentToBar();
    void finishShare(const MyBarModel& bar);
    void goBack();

    const Ref<ZQMyBarBusiness> myBarBusiness = make<ZQMyBarBusiness>();
    const Ref<BarUpLoadImageBusiness> uploadBusiness = make<BarUpLoadImageBusiness>();
    Subject<CellViewModels> shownRows{this};
    Ref<ZQShareSearchMaskView> searchHeader;
    // Becomes null by itself when the overlay is destroyed, so it is tested before each use.
    QPointer<ShareCardOverlay> cardOverlay;
    QString comment; // of the last try
};
