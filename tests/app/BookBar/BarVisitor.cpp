/*
 * These steps carry the bar tests from the discover tab to the square, to a bar's page, through
 * the pages that create a bar, or into the share pop-up. Each creation step works on the page that
 * the step before it left on top, so they have to run in the order name, description, tags,
 * picture.
 */
#include "tests/app/BookBar/BarVisitor.h"

#include "app/Common/ZQGlobal.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/Shared/Sharing/SharePopupController.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UITextField.h"

void BarVisitor::openSquare() {
    open("sb://Discover");
    // Set before the tab is tapped, or the guide would come up with the square.
    ZQGlobal::setHasShowSearchBarGuideView(true);
    tap("书吧");
}

void BarVisitor::enterBar(const QString& name) {
    openSquare();
    tap(name);
    barPage();
}

void BarVisitor::openBar(qint64 bar) {
    open("xib://ZQBookBarViewController", {{"barID", QString::number(bar)}});
}

QStringList BarVisitor::listed(const ZQ50TableViewProxy& list, const char* keyPath) {
    QStringList values;
    for (const auto& row : list.cellViewModels)
        values << valueAtPath(row->model, keyPath).toString();
    return values;
}

void BarVisitor::nameBar(const QString& name) {
    type(&first<UITextField>(), name);
    tap("创建");
}

void BarVisitor::describeBar() {
    type("介绍一下你的书吧", "每周一篇 小品文");
    tap("下一步");
}

void BarVisitor::tagBar() {
    type("自定义标签", "晚明");
    // Return adds the typed tag, as a tap on 添加 does, so 晚明 stands before 古典 in the finished list.
    press(Qt::Key_Return);
    tap("古典");
    tap("下一步");
}

void BarVisitor::cropFirstPhoto() {
    tap("从手机相册选择");
    // A photo has no text to tap, so it is hit by its place on the screen.
    tap({62, 128});
    see("裁剪");
    tap("完成");
}

void BarVisitor::offerNote() {
    const auto note = make<ShareInfo>();
    note->moduleType = ContentKind::Note;
    note->title = "红楼梦";
    note->summary = "满纸荒唐言，一把辛酸泪。";
    note->imageURL = seller.address("/covers/1900000001_ii_cover.jpg");
    note->routeInfo->noteRealize = "读到这里停了很久";
    note->routeInfo->mediaID = note->routeInfo->saleOrProductID = "1900000001";
    SharePopupController::shareController().shareWithInfo(note, navigation()->topViewController());
    settle();
}

qint64 BarVisitor::membersOf(qint64 bar) {
    return seller.world().number("SELECT count(*) FROM barMembers WHERE barId = ?", {bar});
}
