#pragma once

#include "app/BookStore/Detail/Buttons/StartedBy.h"
#include "app/Services/StoreBooks/BookViewModel.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIButton.h"

// A row of a book's page whose buttons walk through states, and follow the book's download. A tap sends the
// state's event, with the button and its machine.
class StateButtonsCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(Ref<UIView>, buttonRow)
    FIELD(Ref<UIButton>, readButton)
    FIELD(Ref<UIButton>, borrowButton)
    FIELD(Ref<UIButton>, downloadButton)     // beside readButton
    FIELD(Ref<UIButton>, downloadButtonFull) // without it
public:
    ActionButtons machines;

    void awakeFromNib() override;
    void buildButtons(const ActionButtons& buttons);
    // Takes new machines from the model. Answers the one that has the place of the given one.
    ButtonMachine updateButtons(const ButtonMachine& old = nullptr);

protected:
    Ref<BookViewModel> book() const { return refIn<BookViewModel>(model()); }
    // The machine of the button that started a download; null when that is none of this row's business.
    virtual ButtonMachine machineOfDownload(const ZQEBook& download) const = 0;
    virtual void downloadFinished(const ZQEBook& download);
    virtual bool allowsTap(const ButtonMachine&) { return true; }

private:
    void connectButton(const Ref<UIButton>& button, ButtonMachine ActionButtons::*slot);
    void showTitles();
    void showRunningDownload();
};
