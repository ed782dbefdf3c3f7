#pragma once

#include "app/ZQ50UI/Widgets/ZQTextField.h"
#include "platform/ui/components/PopupView.h"

// An alert with a title, a field for a number, a detail and buttons; what is not given is left out. Up to two
// buttons stand in a row, more in a column.
//
//     make<ZDAlertView>("提示", "确定要退出吗？", ZDAlertView::Items{{"取消"}, {"确定", leave,
//     true}})->show();
class ZDAlertView : public PopupView {
    Q_OBJECT
public:
    using Items = QList<PopupItem>;
    // Hears the text when it is confirmed, and with a maxLength also while it is typed.
    using InputHandler = std::function<void(const QString& text, bool isEditing)>;

    ZDAlertView(const QString& title, const QString& detail, const Items& items,
                const QString& inputPlaceholder = {}, const InputHandler& inputHandler = {});
    static Ref<ZDAlertView> withConfirmTitle(const QString& title, const QString& detail); // one button
    static Ref<ZDAlertView> withInputTitle(const QString& title, const QString& detail,
                                           const QString& placeholder, const InputHandler& handler);

    int maxLength = 0;                // 0: no limit
    bool isRightBtnAutoHidden = true; // confirming a text closes the alert; an empty one never does

    void setInputText(const QString& text);
    void setDetail(const QString& detail); // of an alert that was made with one
    void setButtonMargin(double margin);   // between a row of buttons and the alert's edges

    // The parts, to be restyled; null where they are left out.
    Ref<UILabel> titleLabel;
    Ref<ZQTextField> inputView;
    Ref<UILabel> detailLabel;
    Ref<UIView> buttonView;
    QList<Ref<UIButton>> buttons;

    void showKeyboard() override;
    void hideKeyboard() override;

private:
    void stack(const Ref<UIView>& part, double gap, double margin);
    void addButtons();
    void placeButtonsInRow(double top);
    void placeButtonsInColumn();
    void clickAction(UIButton* button);
    void notifyTextDidChange();

    const Items actionItems;
    const InputHandler inputHandler;
    Ref<NSLayoutConstraint> rowLeft, rowRight;
    UIView* lowestPart = nullptr;
};
