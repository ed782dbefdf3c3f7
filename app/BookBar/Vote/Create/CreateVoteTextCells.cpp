/*
 * Ties the text input of a row to one property of its model, both ways. Typing goes through the
 * limit and then into the record under textKey; a new model fills the input and is then watched
 * for refused words. The image option row also follows the picture of its option.
 */
#include "app/BookBar/Vote/Create/CreateVoteTextCells.h"

#include "app/Services/Posting/Composing.h"
#include "app/ZQFramework/Category/NSAttributedString/Sensitive.h"
#include "app/ZQFramework/Store/Records/SaveImageModel.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(CreateVotePostTitleCell)
REGISTER_CLASS(CreateVotePostDescriptioinCell)
REGISTER_CLASS(CreateVoteWordOptionCell)
REGISTER_CLASS(CreateVoteImageOptionCell)

void CreateVoteTextCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    withInput([this]<typename Input>(Input& input) {
        connect(&input, &Input::textChanged, this, [this, &input] {
            // When cutToLimit reports true, typing ends and this pass writes nothing; otherwise
            // the text goes into the record, if there is one.
            if (cutToLimit(input, limit))
                input.resignFirstResponder();
            else if (record)
                record->setValueForKeyPath(input.text(), textKey);
        });
    });
}

void CreateVoteTextCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    wordsObservation.cancel();
    record = nullptr; // what is set here is not written back
    withInput([&](auto& input) { input.setText(valueAtPath(model, textKey).toString()); });
    // Set only after the input has its text, as from here on each change is written into this
    // record.
    record = refIn<Object>(model);
    // A cell that serves only to measure the layout needs no marks.
    if (!record || isTemplateLayoutCell) return;
    wordsObservation = observe(record.get(), "sensitiveWord", this, [this](const QVariant& words) {
        // No refused words, so the text stays as it is.
        if (words.toString().isEmpty()) return;
        withInput([&](auto& input) {
            input.setAttributedText(
                sensitiveWarningAttributeString(NSAttributedString(input.text()), words.toString()));
        });
    });
}

void CreateVoteTextCell::prepareForReuse() {
    ZQ50TableViewCell::prepareForReuse();
    wordsObservation.cancel();
    // Until the next setModel nothing may reach the record of the row shown before.
    record = nullptr;
}

void CreateVoteImageOptionCell::setModel(const QVariant& model) {
    CreateVoteTextCell::setModel(model);
    // Cancelled before the check below, or a cell without a model would still draw the picture of
    // its last option.
    pictureObservation.cancel();
    if (!objectIn(model)) return;
    pictureObservation = observe(objectIn(model), "saveImageModel", this, [this](const QVariant& entry) {
        // An option without a picture gets the image that invites adding one, and the label read
        // aloud changes with it.
        const auto picture = refIn<SaveImageModel>(entry);
        imgPic->setImage(picture ? picture->thumbnail() : UIImage::imageNamed("img+"));
        imgPic->accessibilityLabel = picture ? "选项图片" : "添加图片";
    });
}

#include "moc_CreateVoteTextCells.cpp"
