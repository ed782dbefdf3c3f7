/*
 * Shows the chapters under way and the finished ones as two groups of tiles, and turns three
 * buttons into orders for the download manager. showState copies the manager's lists into
 * sections, which the grid's data methods read, and then lets showButtons set titles and states.
 * Taps and buttons change the manager's state, not the sections.
 */
#include "app/Reader/CartoonDownload/ZQMyCartoonDownloadView.h"

#include "app/Reader/CartoonDownload/DownloadTexts.h"
#include "app/Reader/CartoonDownload/ZQCartoonDownloadCell.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"
#include "platform/ui/input/DeskKeys.h"

REGISTER_CLASS(ZQMyCartoonDownloadView)

ZQMyCartoonDownloadView::ZQMyCartoonDownloadView() {
    loadView();
    flowLayout().setSectionInset(makeInsets(0, 15, 0, 15));
    flowLayout().setHeaderReferenceSize({width(), 40});
    collectionView->registerNib("ZQCartoonHeaderReusableView", "HeaderReusableView");
}

void ZQMyCartoonDownloadView::showState() {
    QList<Section> now{{"正在下载", downloadManager->downloadOutlines()},
                       {"已下载", downloadManager->downloadedOutlines()}};
    // A group without chapters gets no header either. If nothing is under way, the finished
    // chapters become section 0, so a section's number doesn't tell which group it is; its title
    // does.
    now.removeIf([](const Section& section) { return section.chapters.isEmpty(); });
    // The new sections are stored before the comparison, so a reload already reads them. Equal
    // lists skip the reload.
    if (std::exchange(sections, now) != now) collectionView->reloadData();
    emptyView->setHidden(!sections.isEmpty());
    collectionView->setHidden(sections.isEmpty());
    bottomView->setHidden(sections.isEmpty());
    showButtons();
}

void ZQMyCartoonDownloadView::showButtons() {
    const bool isEditing = downloadManager->editOutlineStatus();
    const auto status = downloadManager->downloadStatus();
    // In edit mode the way out ends the editing; otherwise an empty function takes its place.
    setWayOut(*this, this, isEditing ? [this] { editBtnEvent(); } : std::function<void()>());
    editBtn->setTitle(isEditing ? "完成" : "编辑");
    // Edit mode keeps all three buttons enabled. Outside it the status decides: Downloading leaves
    // just pause, Paused leaves edit and start, and any other status just edit.
    editBtn->setEnabled(isEditing || status != ZQCartoonDownloadManager::Downloading);
    puaseDownloadBtn->setTitle(!isEditing                             ? "暂停下载"
                               : downloadManager->deleteAllSelected() ? "取消全选"
                                                                      : "全选");
    puaseDownloadBtn->setEnabled(isEditing || status == ZQCartoonDownloadManager::Downloading);
    startDownloadBtn->setTitle(isEditing ? "删除" : "开始下载");
    startDownloadBtn->setEnabled(isEditing || status == ZQCartoonDownloadManager::Paused);
}

int ZQMyCartoonDownloadView::numberOfItemsInSection(UICollectionView*, int section) {
    return int(sections[section].chapters.size());
}

Ref<UICollectionViewCell> ZQMyCartoonDownloadView::cellForItem(UICollectionView*, const NSIndexPath& path) {
    return tileFor(sections[path.section].chapters[path.row], true);
}

Ref<UICollectionReusableView> ZQMyCartoonDownloadView::viewForSupplementaryElement(UICollectionView* grid,
                                                                                   UICollectionElementKind,
                                                                                   const NSIndexPath& path) {
    const Section& section = sections[path.section];
    const auto header = grid->dequeueReusableSupplementaryView("HeaderReusableView");
    // The cast relies on the constructor having registered the header's nib under this same
    // identifier.
    static_cast<ZQCartoonHeaderReusableView&>(*header).textLabel->setAttributedText(
        DownloadTexts::showChapterHeaderInfo(section.title, section.chapters));
    return header;
}

void ZQMyCartoonDownloadView::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    // value() yields null for a path that no longer fits the sections, and such a tap is ignored.
    // Edit mode isn't checked here; the manager gets the tap in either mode.
    if (const Ref<ZQOutline> chapter = sections.value(path.section).chapters.value(path.row))
        downloadManager->toggleDeletion(chapter);
}

void ZQMyCartoonDownloadView::editBtnEvent() {
    downloadManager->setEditOutlineStatus(!downloadManager->editOutlineStatus());
}

void ZQMyCartoonDownloadView::puaseDownloadBtnEvent() {
    downloadManager->editOutlineStatus() ? downloadManager->setDeleteSelectedAllOutlines()
                                         : downloadManager->puaseDownloadOutlines();
}

void ZQMyCartoonDownloadView::startDownloadBtnEvent() {
    if (!downloadManager->editOutlineStatus()) return downloadManager->myDownloadStartDownload();
    // An empty selection ends with a hint, so the question below is asked just when there is
    // something to delete.
    if (downloadManager->deleteOutlines().isEmpty())
        return void(ZQHUD::alertWithMessage("请选择需要删除的章节"));
    // The deletion gets no list: it works on what the manager holds when the reader confirms, not
    // on a copy from the time of asking.
    askInAlert(this, "删除漫画", "确定删除漫画所选章节吗？",
               {{"取消"}, {"确认", [this] { downloadManager->deleteDownloadOulines(); }}});
}

#include "moc_ZQMyCartoonDownloadView.cpp"
