#pragma once

#include "app/UserCenter/Tab/CardCells.h"
#include "app/UserCenter/Tab/MainPageShowBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://UserCenter_New/ZQMainPageViewController_New: the head card, and the entries to all that is the user's.
class ZQMainPageViewController_New : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(QString, userPubId)
public:
    Schemes schemes() const override { return {{"userPubId", {Scheme::Required, "NSString"}}}; }
    MainPageHeadCell* headerCell(); // the table has one, also while it is out of sight

    UIView* navigationBarBackground() override { return nullptr; }
    void buildData() override;
    void buildUI() override;

    Q_SLOT void handleMainPageHeadCellEvent(MainPageHeadCell*, const NSIndexPath&, int event, UIView*);
    Q_SLOT void handleMainPageIconGroupCellEvent(MainPageIconGroupCell*, const NSIndexPath&, int,
                                                 UIView* sender);
    void handleTableCellEvent(const CellEvent& event) override;

private:
    const Ref<MainPageShowBusiness> mainPageShowBusiness = make<MainPageShowBusiness>();
    Ref<MainPageHeadCell> head;
};
