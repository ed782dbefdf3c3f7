/*
 * Cells that show the words of their model and turn a tap into an event for the table. A pair of
 * words is one list: the buttons are filled by index, and a tap reads the model again at the same
 * index, 0 for left and 1 for right.
 */
#include "app/Search/Words/WordCells.h"

#include "app/ZQ50UI/Table/CellEvent.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIImageView.h"

REGISTER_CLASS(RecordCell)
REGISTER_CLASS(HotWordCell)
REGISTER_CLASS(ClearRecordCell)
REGISTER_CLASS(SearchSugsCell)

void WordPairCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    leftButton->setTitle(words().value(0));
    rightButton->setTitle(words().value(1));
    // A list of one word leaves the right title empty; disabling the button keeps an empty word
    // from being sent.
    rightButton->setEnabled(words().size() > 1);
}

void RecordCell::setModel(const QVariant& model) {
    WordPairCell::setModel(model);
    rightImageView->setHidden(words().size() < 2);
}

void RecordCell::wordTapped(int position) {
    notifyEvent(int(position ? WordEvent::RightRecord : WordEvent::LeftRecord), Ref(this),
                words().value(position));
}

void HotWordCell::wordTapped(int position) {
    // The sender is the tapped button here, whereas a RecordCell sends itself.
    notifyEvent(int(position ? WordEvent::RightHotWord : WordEvent::LeftHotWord),
                position ? rightButton : leftButton, words().value(position));
}

void ClearRecordCell::clearTapped() { notifyEvent(CellEvent::Selected); }

void SearchSugsCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    if (!model.isNull()) sugsWordLabel->setText(word());
}

void SearchSugsCell::tapped() { notifyEvent(WordEvent::Suggestion); }

#include "moc_WordCells.cpp"
