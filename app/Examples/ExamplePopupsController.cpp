/*
 * Opens an alert, a sheet or a panel, either from its slot or once when the page appears. The
 * alert and the sheet answer each choice with a tip, while the panel holds a whole other page.
 */
#include "app/Examples/ExamplePopupsController.h"

#include "app/Examples/ExampleSectionsController.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ExamplePopupsController)

void ExamplePopupsController::viewDidAppear(bool animated) {
    ZQViewController::viewDidAppear(animated);
    // Emptied as it is read, so coming back to the page does not open the popup again.
    const QString first = std::exchange(shows, {});
    if (first == "alert") showAlert();
    if (first == "sheet") showSheet();
    if (first == "panel") showPanel();
}

void ExamplePopupsController::showAlert() {
    askInPopup(this, "移出书架", "这本书的阅读进度和笔记会保留，以后可以从云书架重新下载。",
               {{"取消", [] { ZQHUD::tipWithMessage("选择了取消"); }},
                {"确认", [] { ZQHUD::tipWithMessage("选择了确认"); }}});
}

void ExamplePopupsController::showSheet() {
    Answers answers;
    // Each answer keeps its own copy of order, because it runs long after the loop has ended.
    for (const QString order : {"最近阅读", "书名", "作者", "取消"})
        answers << Answer{order, [order] { ZQHUD::tipWithMessage("选择了" + order); }};
    askOnSheet(this, "书架上的书怎样排列？", answers);
}

void ExamplePopupsController::showPanel() {
    const auto page = make<ExampleSectionsController>();
    // Position and size are stored on the page before it is shown: the full width here and a
    // height of 350.
    setPopUpPosition(page.get(), PopUpPosition::Bottom);
    setPopUpViewSize(page.get(), {view()->width(), 350});
    showPopUpViewController(this, page, PopUpAnimation::FromBottom);
}

#include "moc_ExamplePopupsController.cpp"
