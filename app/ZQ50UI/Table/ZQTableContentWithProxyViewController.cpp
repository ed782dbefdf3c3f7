/*
 * Connects the page's table to a proxy that shows the rows of tableViewDataSourceSignal and sends
 * cell events through handleTableCellEvent to the page's slots. The base's buildData runs first,
 * then the signal is asked for and the proxy made from it.
 */
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

#include "platform/core/Classes.h"
#include "platform/core/Log.h"

REGISTER_CLASS(ZQTableContentWithProxyViewController)

namespace {
constexpr double estimatedRowHeight = 200;
}

void ZQTableContentWithProxyViewController::buildData() {
    ZQTableContentViewController::buildData();
    const auto command =
        CellEvent::command(this, [this](const CellEvent& event) { handleTableCellEvent(event); });
    proxy =
        make<ZQ50TableViewProxy>(tableView.get(), tableViewDataSourceSignal(), estimatedRowHeight, command);
    // The rows go when the paging starts over, so that a new first page doesn't end up behind the
    // old ones.
    if (const auto paging = qobject_cast<ZQSupportPagingBusiness*>(business.get()))
        connect(paging, &ZQSupportPagingBusiness::willStartOver, this, [this] { proxy->reset(); });
}

Signal<CellViewModels> ZQTableContentWithProxyViewController::tableViewDataSourceSignal() {
    return business ? cellViewModelsOf(business.get()) : Signal<CellViewModels>();
}

void ZQTableContentWithProxyViewController::handleTableCellEvent(const CellEvent& event) {
    LogVerbose("(%1, %2, %3)", event.cell.get(), event.number, event.sender);
    event.dispatchTo(*this);
}

#include "moc_ZQTableContentWithProxyViewController.cpp"
