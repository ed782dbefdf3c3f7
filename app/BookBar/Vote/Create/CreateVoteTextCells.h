#pragma once

#include "app/ZQ50UI/Input/PlaceholderTextView.h"
#include "app/ZQ50UI/Input/ZQValidationTextField.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIImageView.h"

// A row in which one text of the new vote is typed. It keeps the text within its limit, writes it into the
// model, and marks the words that the server has refused.
class CreateVoteTextCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(QString, textKey) // the model's property
    FIELD(int, limit)
    FIELD(Ref<ZQValidationTextField>, textField) // one of these two
    FIELD(Ref<PlaceholderTextView>, textView)
public:
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;
    void prepareForReuse() override;

private:
    template <typename Use>
    void withInput(Use use) {
        textField ? use(*textField) : use(*textView);
    }

    Ref<Object> record;
    Subscription wordsObservation;
};

class CreateVotePostTitleCell : public CreateVoteTextCell {
    Q_OBJECT
};

class CreateVotePostDescriptioinCell : public CreateVoteTextCell {
    Q_OBJECT
};

class CreateVoteWordOptionCell : public CreateVoteTextCell {
    Q_OBJECT
public:
    Q_SLOT void close() { notifyEvent(0); }
};

// Its model is an ExternImageVoteOptionModel.
class CreateVoteImageOptionCell : public CreateVoteTextCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, imgPic)
public:
    enum Event { Picture, Delete };

    void setModel(const QVariant& model) override;
    Q_SLOT void tapPicture() { notifyEvent(Picture); }
    Q_SLOT void remove() { notifyEvent(Delete); }

private:
    Subscription pictureObservation;
};
