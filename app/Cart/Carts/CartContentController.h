#pragma once

#include "app/Cart/Carts/CartBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQ50UI/Widgets/ZQCheckbox.h"

// What the two pages of CartController share: the empty prompt, and an edit mode with a footer of its own.
class CartContentController : public ZQTableContentWithProxyViewController {
    Q_OBJECT
    FIELD(Ref<CartBusiness>, cart) // of both carts, given by their container
    OBSERVED(bool, editing, setEditing)
    FIELD(Ref<UIView>, footerView)
    FIELD(Ref<ZQCheckbox>, seleckAllControl)
    FIELD(QList<Ref<UIView>>, bindViews) // the footer's texts
    FIELD(Ref<UIView>, footerViewInEditModel)
    FIELD(Ref<ZQCheckbox>, seleckAllControlInEditModel)
public:
    UIView* navigationBarBackground() override { return nullptr; }
    void buildData() override;
    void buildUI() override;
    ZQPromptMetadata promptMetadataForError(int code) override;

protected:
    void followError(const QString& property);
    void reloadOn(QStringList notifications); // and when the user changes
    void showTotals(const QVariant& model, bool allSelected);

    static bool isAnySelected(qint64 count); // else it says so
    void askBeforeDeleting(const Block& remove);
    void finishCollecting(const QStringList& bookIds);
};
