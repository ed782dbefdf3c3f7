/*
 * Runs the two tabs of the user's bars on one shared base, in which loadData fetches a page
 * through the subclass's loadDataAtBegin into the business that also feeds the table. The first
 * load and the reloads after a bar is created, joined or left go through loadData({}), which means
 * page 0. Taps on cells come back through the handlers, which open the bar or, for created bars,
 * its brief editor. An edited brief is written into the shown model before the server answers and
 * is put back on an error.
 */
#include "app/BookBar/Mine/MyBarsControllers.h"

#include "app/BookBar/Create/CreateBarBriefController.h"
#include "app/Links/BarPages.h"
#include "app/ZQ50API/Bar/BarNotification.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(ZQMyInstallBarController)
REGISTER_CLASS(ZQMyJoinedBarController)

void MyBarsController::buildData() {
    // Both names mean one object, so the error that loadData sets on business lands where the
    // pages are loaded.
    business = myBarBusiness;
    connect(business.get(), &ZQBusiness::modelChanged, this, [this] { totalCountChanged(); });
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 84;
    proxy->showsWholeLists = true; // the business hands out the rows of all pages each time
    for (const QString& change :
         {CreateBarSuccessNotification, JoinBarSuccessNotification, QuiteBarSuccessNotification})
        NotificationCenter::shared().addObserver(this, change, [this](const Notification&) { loadData({}); });
}

void MyBarsController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    setEnableRefreshAccessory(true);
    loadData({});
}

void MyBarsController::loadData(const QVariant& cursor) {
    // An empty QVariant converts to 0, so loadData({}) starts over from the first page.
    const int pageIndex = cursor.toInt();
    showLoading(loadDataAtBegin(pageIndex).then(this, [this, pageIndex](const Ref<MyBarListRequest>& answer) {
        setBegin(pageIndex + 1);
        // An empty later page is no error, since the rows of the earlier pages still stand.
        if (pageIndex == 0 && answer->barList.isEmpty()) business->setError(ZQBusiness::emptyError());
    }));
}

ZQPromptMetadata MyBarsController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    return {
        "blank_wodedushu_shuba_pindao", "世界那么大，不想来看看？", {"逛书吧广场", [this] { openSquare(); }}};
}

void MyBarsController::openSquare() { openBarSquare(); }

void MyBarsController::openBar(const MyBarModel& bar) {
    if (bar.barId.isEmpty()) return;
    openBarPage({.barId = bar.barId, .name = bar.barName, .from = BarEntry::MyBars});
}

// Created bars

void ZQMyInstallBarController::handleZQMyInstallBarCellEvent(ZQMyInstallBarCell* cell, const NSIndexPath&,
                                                             int event, UIView*) {
    const auto bar = refIn<MyBarModel>(cell->model());
    if (event == ZQMyInstallBarCell::Open) openBar(*bar);
    if (event == ZQMyInstallBarCell::Edit) editBrief(bar);
}

void ZQMyInstallBarController::editBrief(const Ref<MyBarModel>& bar) {
    const auto editor = make<CreateBarBriefController>();
    editor->setTitle("吧简介");
    editor->barName = bar->barName;
    editor->buttonTitle = "确定";
    editor->descText = bar->barDesc;
    // The editor keeps this block, so the block holds the editor by plain pointer; a Ref would tie
    // the two in a cycle. If the list has gone, nothing is saved.
    editor->finishBlock = [list = QPointer(this), bar, page = editor.get()] {
        if (list) list->saveBrief(*bar, *page);
    };
    ZQRoute::route().pushView(editor);
}

void ZQMyInstallBarController::saveBrief(MyBarModel& bar, CreateBarBriefController& editor) {
    const QString brief = editor.textView->text();
    if (brief == bar.barDesc) return ZQRoute::route().popView(&editor);
    // The request is made from the bar itself, so the new brief must be in it first. With "A"
    // edited to "B", the bar holds "B" while saving and "A" again after an error.
    const QString before = std::exchange(bar.barDesc, brief);
    const auto saving = ZQMyBarBusiness::editMyBarInfo(bar).withoutValue();
    saving.continueWithError(&bar, [&bar, before](const AsyncTask<>&) { bar.barDesc = before; });
    coverScreenWhile(&editor, saving)
        .continueWith(this, [this, page = QPointer(&editor)](const AsyncTask<>& saved) {
            if (const Error error = saved.takeError())
                ZQHUD::alertWithMessage(error.message.isEmpty() ? "修改失败" : error.message);
            // Without success the editor stays open and keeps the typed text.
            if (!saved.succeeded()) return;
            tableView->reloadData();
            if (page) ZQRoute::route().popView(page);
        });
}

// Joined bars

void ZQMyJoinedBarController::handleZQMyJoinedBarCellEvent(ZQMyJoinedBarCell* cell, const NSIndexPath&, int,
                                                           UIView*) {
    openBar(*refIn<MyBarModel>(cell->model()));
}

void ZQMyJoinedBarController::openSquare() {
    // Popping comes first, as the other order could take the square away again.
    ZQRoute::route().popToDiscover();
    MyBarsController::openSquare();
}

#include "moc_MyBarsControllers.cpp"
