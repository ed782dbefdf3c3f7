/*
 * Shows the reasons for a report as a list with at most one mark, and sends the one at chosenRow
 * through ReportBusiness. buildData makes the business that send needs, and buildUI ties the table
 * to the page. didSelectRow changes the choice and reloads the table, and cellForRow draws the
 * mark from it.
 */
#include "app/IM/Chat/ZQChatReportViewController.h"

#include "app/Services/Posting/ReportBusiness.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQChatReportTableViewCell)
REGISTER_CLASS(ZQChatReportViewController)

namespace {
const QStringList chatReportReasons{"违规内容", "广告", "版权", "淫秽色情", "政治反动", "其他"};
}

void ZQChatReportViewController::buildData() {
    ZQViewController::buildData();
    business = make<ReportBusiness>();
}

void ZQChatReportViewController::buildUI() {
    ZQViewController::buildUI();
    tableView->registerNib("ZQChatReportTableViewCell", "cell");
    tableView->setDataSource(this);
    tableView->setDelegate(this);
}

int ZQChatReportViewController::numberOfRowsInSection(UITableView*, int) {
    return int(chatReportReasons.size());
}

Ref<UITableViewCell> ZQChatReportViewController::cellForRow(UITableView*, const NSIndexPath& path) {
    const Ref<UITableViewCell> made = tableView->dequeueReusableCell("cell");
    auto& cell = static_cast<ZQChatReportTableViewCell&>(*made);
    cell.titleLabel->setText(chatReportReasons[path.row]);
    cell.stateBtn->setSelected(isMarked && path.row == chosenRow);
    // The line under the last reason, row 5 of six, has no inset; the others have 20.
    cell.lineLeft->setConstant(path.row == chatReportReasons.size() - 1 ? 0 : 20);
    return made;
}

void ZQChatReportViewController::didSelectRow(UITableView*, const NSIndexPath& path) {
    // A second tap on the marked row takes its mark away; a tap on another row moves the mark
    // there.
    isMarked = path.row != chosenRow || !isMarked;
    chosenRow = path.row;
    tableView->reloadData();
}

void ZQChatReportViewController::send() {
    const AsyncTask<> report = static_cast<ReportBusiness&>(*business).reportObjectWithReportType(
        chatReportReasons[chosenRow], "USER", custId, nickName);
    coverScreenWhile(this, report).then(this, [this](Nothing) {
        ZQHUD::alertWithMessage("举报成功");
        // The user may have left the page while the report was on its way, so it is popped only if
        // it is still on top.
        if (navigationController() && navigationController()->topViewController() == this)
            ZQRoute::route().popView(this);
    });
}

#include "moc_ZQChatReportViewController.cpp"
