/*
 * Shows up to three button machines on the row's buttons and turns taps into events. buildButtons
 * stores the machines, subscribes to their state signals, so that showTitles writes the titles
 * anew on a change, and decides which buttons are visible. Download notifications for this book go
 * through machineOfDownload, supplied by the subclass, to the machine that must leave its running
 * state.
 */
#include "app/BookStore/Detail/Buttons/StateButtonsCell.h"

#include "app/Services/Library/Download/ZQDownloadManager.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "platform/core/NotificationCenter.h"

void StateButtonsCell::awakeFromNib() {
    ZQ50BindableTableViewCell::awakeFromNib();
    connectButton(readButton, &ActionButtons::read);
    connectButton(borrowButton, &ActionButtons::borrow);
    connectButton(downloadButton, &ActionButtons::download);
    connectButton(downloadButtonFull, &ActionButtons::download);
    for (const QString& end : {DownloadBookFileCompletedNotification, DownloadBookFileFailedNotification,
                               DownloadBookFilePausedNotification})
        NotificationCenter::shared().addObserver(this, end, [this](const Notification& notification) {
            // The download is another object than the row's model, so the two are matched by
            // bookId.
            const auto* download = qobject_cast<ZQEBook*>(notification.object);
            if (download && book() && download->bookId == book()->bookId()) downloadFinished(*download);
        });
}

void StateButtonsCell::connectButton(const Ref<UIButton>& button, ButtonMachine ActionButtons::*slot) {
    if (!button) return;
    const auto tapped = [this, slot](UIButton* sender) {
        // The machine is looked up at the tap, not when connecting, because buildButtons replaces
        // machines while the button's target stays.
        const ButtonMachine machine = machines.*slot;
        if (machine && allowsTap(machine)) notifyEvent(machine->current()->event, Ref(sender), machine);
    };
    button->addTarget(this, tapped, UIControl::TouchUpInside);
}

void StateButtonsCell::buildButtons(const ActionButtons& buttons) {
    if (isTemplateLayoutCell || !buttonRow) return;
    machines = buttons;
    for (const ButtonMachine& machine : {machines.read, machines.download, machines.borrow})
        if (machine) machine->signalForCurrentState().subscribe(this, [this](int) { showTitles(); });
    // The read machine decides the layout: with it the small download button stands beside
    // readButton, without it downloadButtonFull does. Both belong to the same download machine.
    readButton->setHidden(!machines.read);
    downloadButton->setHidden(!machines.read);
    downloadButtonFull->setHidden(bool(machines.read));
    if (borrowButton) borrowButton->setHidden(!machines.borrow);
    buttonRow->setNeedsLayout();
    // Comes last, as it moves a machine that must already be stored and subscribed.
    showRunningDownload();
}

ButtonMachine StateButtonsCell::updateButtons(const ButtonMachine& old) {
    // The copy is needed because buildButtons overwrites machines. If old was the borrow machine
    // here, the new borrow machine is the answer.
    const ActionButtons before = machines;
    if (book()) buildButtons(book()->actionButtons());
    for (const auto slot : {&ActionButtons::read, &ActionButtons::download, &ActionButtons::borrow})
        if (before.*slot == old) return machines.*slot;
    return nullptr;
}

void StateButtonsCell::showTitles() {
    const auto show = [](const Ref<UIButton>& button, const ButtonMachine& machine) {
        if (button) button->setTitle(machine ? machine->current()->titleText : QString());
    };
    show(readButton, machines.read);
    show(borrowButton, machines.borrow);
    show(downloadButton, machines.download);
    show(downloadButtonFull, machines.download);
}

// The row may be filled anew, or the page opened anew, while the book is on its way.
void StateButtonsCell::showRunningDownload() {
    if (!book() || !ZQDownloadManager::defaultManager().getDownloadHandlerWithEBookId(book()->bookId()))
        return;
    const auto download = ZQShelfInterface::eBookFromShelf(book()->bookId());
    if (const ButtonMachine machine = download ? machineOfDownload(*download) : nullptr)
        machine->downloadStarted();
}

void StateButtonsCell::downloadFinished(const ZQEBook& download) {
    // Completed, failed and paused downloads all come here; the record's state tells success from
    // the other two.
    if (const ButtonMachine machine = machineOfDownload(download))
        machine->downloadEnded(download.downloadState == ZQEBook::Downloaded);
}

#include "moc_StateButtonsCell.cpp"
