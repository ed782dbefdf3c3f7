/*
 * Declares a table page whose rows come from a subject of its own, since five list businesses
 * stand behind it and not a single one. The table receives whatever is sent into that subject.
 * Loads enter through loadData with a cursor, where null stands for no earlier row. Whether the
 * page counts as the user's own is settled by selfType alone.
 */
#pragma once

#include "app/Shared/Feed/CommunityPushHandler.h"
#include "app/Shared/Widgets/ScrollViewContainer.h"
#include "app/UserCenter/Collections/StoreUpBusinesses.h"
#include "app/UserCenter/Earlier/KindMenu.h"
#include "app/UserCenter/Notes/ZQBookNoteListBusiness.h"
#include "app/UserCenter/Theirs/ZQPublishArticleAndPostBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://UserCenter/ZQMainPageViewController: a user's publications, notes or collections, one kind at a time.
class ZQMainPageViewController : public ZQTableContentWithProxyViewController,
                                 public ZQScrollViewContainerProtocol,
                                 public Routable {
    Q_OBJECT
    FIELD(QString, userPubId)
    FIELD(int, selfType) // 0: the user's own page; 1: that of userPubId
    FIELD(Ref<KindMenu>, kindMenu)
    FIELD(Ref<NSLayoutConstraint>, menuBottom)
    OBSERVED(Ref<ZQTheirsPersonalInfoModel>, theirsUserInfoModel, setTheirsUserInfoModel)
public:
    Schemes schemes() const override;
    UIScrollView* scrollView() override;

    void buildData() override;
    void buildUI() override;
    void viewDidAppear(bool animated) override;
    Signal<CellViewModels> tableViewDataSourceSignal() override { return rows.signal(); }
    void loadData(const QVariant& cursor) override;
    void showPromptViewForPromptType(int code) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    // userPubId is not compared: with selfType 1 the page counts as somebody else's, even if the
    // id happens to be the user's own.
    bool isOwn() const { return selfType == 0; }
    // The pointer passes no ownership; the lists are held by the const Refs below.
    void follow(KindMenu::Kind kind, ZQSupportPagingBusiness* list);
    AsyncTask<> loadKind(const QVariant& cursor);
    void showGuideIfNeeded(); // about the kinds, once the first is there
    void showChosenKind();

    Subject<CellViewModels> rows;
    // Does not keep the view alive, and turns null by itself once the view is destroyed, so test
    // it before use.
    QPointer<UIView> helperView;
    bool hasLoaded = false;
    // The Refs are const, so each list is the same object for the page's whole life, whichever
    // kind is shown.
    const Ref<ZQPublishArticleAndPostBusiness> articleAndPostListBusiness =
        make<ZQPublishArticleAndPostBusiness>();
    const Ref<ZQBookNoteListBusiness> bookNoteListBusiness = make<ZQBookNoteListBusiness>();
    const Ref<ZQStoreUpBookBusiness> storeUpBookBusiness = make<ZQStoreUpBookBusiness>();
    const Ref<ZQStoreUpArticleBusiness> storeUpArticleBusiness = make<ZQStoreUpArticleBusiness>();
    const Ref<ZQStoreUpPostBusiness> storeUpPostBusiness = make<ZQStoreUpPostBusiness>();
    const Ref<CommunityPushHandler> pushHandler = make<CommunityPushHandler>();
};
