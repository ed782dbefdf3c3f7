/*
 * Shows the settings of a new vote in their rows and writes the choice of its type back. A row
 * fills itself through showVote once it has a vote as its model; the day row goes on following the
 * vote after that.
 */
#include "app/BookBar/Vote/Create/CreateVoteSettingCells.h"

#include "app/ZQ50API/Post/PostRecords.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(CreateVoteTypeSelectCell)
REGISTER_CLASS(CreateVoteAddOptionCell)
REGISTER_CLASS(CreateVoteIsMutipleSelectionCell)
REGISTER_CLASS(CreateVoteValidateDaysCell)
REGISTER_CLASS(CreateVoteIsAnonymousCell)

void CreateVoteSettingCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    // Without a vote there is nothing to show, and showVote may then rely on one.
    if (vote()) showVote();
}

void CreateVoteTypeSelectCell::showVote() {
    btnSelectImage->setSelected(vote()->type == BarPostListModel::ImageVote);
    btnSelectWord->setSelected(!btnSelectImage->isSelected());
}

void CreateVoteTypeSelectCell::select(Event kind) {
    const qint64 type = kind == ImageVote ? BarPostListModel::ImageVote : BarPostListModel::WordVote;
    // The new type is stored while it is compared with the old one. A tap on the type already
    // chosen ends here, with no redraw and no event.
    if (std::exchange(vote()->type, type) == type) return;
    showVote();
    notifyEvent(kind);
}

void CreateVoteValidateDaysCell::showVote() {
    // A cell given another vote must stop following the days of the one before.
    daysObservation.cancel();
    daysObservation = observe(vote().get(), "validateDays", this, [this](const QVariant& days) {
        btnValidateDays->setTitle(days.toString() + "天");
    });
}

#include "moc_CreateVoteSettingCells.cpp"
