#pragma once

#include "platform/ui/UIButton.h"

// A round button that shows the kind of the main page's list, and unfolds to the right into all kinds.
class KindMenu : public UIView {
    Q_OBJECT
public:
    enum Kind { Publications, Notes, Books, Articles, Posts };

    KindMenu();

    Kind kind() const { return chosen; }
    void setKind(Kind kind); // and folds
    Q_SIGNAL void kindChosen();

    bool pointInside(const QPointF& point, const UIEvent* event) const override;

private:
    void setOpen(bool open);

    const Ref<UIButton> startButton = make<UIButton>();
    QList<Ref<UIButton>> items;
    Kind chosen = Publications;
    bool isOpen = false;
};
