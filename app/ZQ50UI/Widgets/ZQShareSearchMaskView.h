#pragma once

#include "platform/ui/UIButton.h"
#include "platform/ui/UITextField.h"

// A search bar with a cancel button, above a list that it filters. Below the bar it covers the list.
class ZQShareSearchMaskView : public UIView, public UITextFieldDelegate {
    Q_OBJECT
    FIELD(Ref<UIView>, bgView)
    FIELD(Ref<UIImageView>, bgImageView)
    FIELD(Ref<UITextField>, textfield)
    FIELD(Ref<UIButton>, cancelButton)
public:
    using Step = std::function<void()>;
    using Search = std::function<void(const QString& text)>;

    static Ref<ZQShareSearchMaskView> maskView();

    Search searchBlock;       // after every change, also of the empty text
    Search enterSearchBlock;  // the return key, and cancel
    Step showOriginDataBlock; // nothing is searched for any more
    Step beginEditingBlock;
    Step clearBlock;
    Step cancelBlock; // the button, or a tap beside the bar

    Q_SLOT void searchSug();
    Q_SLOT void tapInView();
    Q_SLOT void cancelSearch();

    void awakeFromNib() override;
    void textFieldDidBeginEditing(UITextField* field) override;
    bool textFieldShouldClear(UITextField* field) override;
    bool textFieldShouldReturn(UITextField* field) override;

private:
    void enterSearch();
};
