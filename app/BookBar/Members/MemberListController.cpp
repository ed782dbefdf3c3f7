/*
 * Shows a bar's members page by page, opens the personal page of a tapped one and sends reports on
 * the master. The business supplies the rows, the section proxy shows them, and taps come back
 * from the cells as CellEvents. buildData makes the proxy and the connections; buildUI starts the
 * first load.
 */
#include "app/BookBar/Members/MemberListController.h"

#include "app/BookBar/Members/BarMemberListCell.h"
#include "app/Links/UserPages.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(MemberListController)

void MemberListController::buildData() {
    // Has to be set before the proxy is made below, which is given the row models of business.
    business = memberBusiness;
    ZQTableContentViewController::buildData();
    mayLoadSilently = true;
    proxy = make<ZQ50TableViewWithSectionProxy>(
        tableView.get(), cellViewModelsOf(business.get()), 60,
        CellEvent::command(this, [this](const CellEvent& event) { handleTableCellEvent(event); }));
    proxy->setSectionViewType(ZQ50TableViewWithSectionProxy::BarMemberHeader);
    connect(memberBusiness.get(), &BarMemberListBusiness::willStartOver, this, [this] { proxy->reset(); });
    connect(reportBusiness.get(), &ReportBusiness::isReportSuccessChanged, this, [this] {
        // The signal tells of a change, which may be one to false, so the value is checked.
        if (reportBusiness->isReportSuccess()) ZQHUD::alertWithMessage("投诉提交成功");
    });
}

void MemberListController::buildUI() {
    ZQTableContentViewController::buildUI();
    setEnableRefreshAccessory(true);
    loadData({});
}

void MemberListController::loadData(const QVariant& cursor) {
    showLoading(memberBusiness->loadBarMemberListDataWithBarId(barID, cursor));
}

ZQPromptMetadata MemberListController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    return {"blank_shuba", "争做书吧第一人！"};
}

void MemberListController::handleTableCellEvent(const CellEvent& event) {
    const auto row = proxy->viewModelAtIndexPath(event.indexPath);
    if (!row) return;
    const Ref<UserBaseInfo> person = refIn<BarMemberListModel>(row->model)->userBaseInfo;
    if (event.number == BarMemberListCell::Report) return report(person);
    openPersonalPage(person->pubCustId);
}

void MemberListController::report(const Ref<UserBaseInfo>& master) {
    // Runs once a reason is picked on the sheet. It holds its own Ref to the master, who therefore
    // outlives a refresh of the list in the meantime.
    const auto send = [this, master](const QString& reason) {
        reportBusiness->reportObjectWithReportType(reason, "BAR_HOST", master->pubCustId, master->nickName);
    };
    askOnSheet(this, {}, ReportBusiness::reasons(send));
}

#include "moc_MemberListController.cpp"
