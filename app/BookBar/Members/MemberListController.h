/*
 * Ties a bar's member list to the reporting of its master, on a page that can be opened by a
 * route. barID has to be set before buildUI, which loads the first page with it. Both business
 * objects are made with the page, so their signals can be connected as early as buildData.
 */
#pragma once

#include "app/BookBar/Members/BarMemberListBusiness.h"
#include "app/Services/Posting/ReportBusiness.h"
#include "app/ZQ50UI/Table/CellEvent.h"
#include "app/ZQ50UI/Table/ZQ50TableViewWithSectionProxy.h"
#include "app/ZQ50UI/Table/ZQTableContentViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// Only named within a Ref in a signature here, so a declaration is enough.
class UserBaseInfo;

// code://MemberListController: the master of a bar, who can be reported, and its members.
class MemberListController : public ZQTableContentViewController, public Routable {
    Q_OBJECT
    FIELD(QString, barID)
    FIELD(Ref<ZQ50TableViewWithSectionProxy>, proxy)
public:
    Schemes schemes() const override { return {{"barID", {Scheme::Required, "NSString"}}}; }
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;

private:
    void handleTableCellEvent(const CellEvent& event);
    void report(const Ref<UserBaseInfo>& master);

    const Ref<BarMemberListBusiness> memberBusiness = make<BarMemberListBusiness>();
    const Ref<ReportBusiness> reportBusiness = make<ReportBusiness>();
};
