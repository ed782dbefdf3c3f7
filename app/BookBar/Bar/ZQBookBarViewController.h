/*
 * Declares the page of one bar, which brings together two independent sources: one business for
 * the bar's details and another for its posts. The table base class drives loading and asks for
 * prompts by error code, while scrolling, cell events, button clicks and a chosen picture come in
 * through the delegate bases. The private methods share detailInfoModel, and the name shown
 * depends on both that model and what the opener passed in.
 */
#pragma once

#include "app/BookBar/Bar/BarHeaderView.h"
#include "app/BookBar/Bar/BarMembership.h"
#include "app/BookBar/Bar/BarPostListBusiness.h"
#include "app/BookBar/Bar/BarPublishing.h"
#include "app/BookBar/Create/SelectImageDelegate.h"
#include "app/BookBar/Widgets/BarTopImageView.h"
#include "app/Services/Posting/BarDetailInfoBusiness.h"
#include "app/ZQ50UI/Labels/CustomButtonView.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/ui/UITapGestureRecognizer.h"

// xib://ZQBookBarViewController: a bar, by its id or by its book: its picture, its header and its posts.
class ZQBookBarViewController : public ZQTableContentWithProxyViewController,
                                public Routable,
                                public UIScrollViewDelegate,
                                public CustomButtonViewDelegate,
                                public SelectImageDelegate {
    Q_OBJECT
    FIELD(QString, barID)
    FIELD(QString, objectID)
    FIELD(int, comeFromWhere) // a BarEntry
    FIELD(QString, barName)   // as the opener knows it; it holds over the bar's own
public:
    // Made with the page, so it is there before buildUI runs; other code may use the view but
    // can't put another in its place.
    const Ref<BarTopImageView> topImageView = make<BarTopImageView>();

    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;

    void loadData(const QVariant& cursor) override;
    void showPromptViewForPromptType(int code) override;
    ZQPromptMetadata promptMetadataForError(int code) override;

    void scrollViewDidScroll(UIScrollView* list) override;
    void scrollViewDidEndDragging(UIScrollView* list, bool) override;
    void handleTableCellEvent(const CellEvent& event) override;
    void customButtonViewClick(CustomButtonView*) override { showBarBooks(); }
    void seletImage(const QString& address) override;

private:
    void buildBarButtons();
    void followNews();
    void reload();
    AsyncTask<> loadBarPost();
    void showBar(const Ref<BarDetailInfoModel>& bar);
    void showMissingBar(int code);
    void showTitle();
    void tintNavigationBar();
    void showHeader();
    void enableBarButtons(bool isEnabled);
    void scrollToFirstRow();
    bool isReadOn() override;
    // With an opener's name the details aren't touched, so a title is possible before they have
    // arrived. Without one, detailInfoModel is dereferenced and has to be set already.
    QString shownName() const { return barName.isEmpty() ? detailInfoModel->barName : barName; }

    void handleHeaderEvent(BarHeaderView::Event event);
    void openPost(const Ref<BarPostListModel>& post);
    bool isOutOfOrder() const;
    void followPins();
    void reorder();
    void showBarBooks();
    void changePicture();
    void share();

    const Ref<BarDetailInfoBusiness> detailBusiness = make<BarDetailInfoBusiness>();
    const Ref<BarPostListBusiness> postsBusiness = make<BarPostListBusiness>();
    // Gets a reference to a page that is still under construction: the members declared below this
    // one don't exist yet when its constructor runs.
    const Ref<BarPublishing> publishing = make<BarPublishing>(*this);
    Ref<BarMembership> membership;
    Ref<BarHeaderView> headerView;
    Ref<BarDetailInfoModel> detailInfoModel;
    const Ref<UITapGestureRecognizer> pictureTap =
        make<UITapGestureRecognizer>(this, [this](UIGestureRecognizer&) { changePicture(); });
    Subscription comingShare, comingPublication, comingRefresh;
};
