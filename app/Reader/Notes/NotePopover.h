#pragma once

#include "app/Services/OpenBooks/Marks/ZQBookMark.h"

#include <functional>

class PopoverController;
class UIView;
class ZQNotePopViewController;

// The one pop-up over a page that shows a note or a footnote. Points are those of the view, which the pop-up
// covers a third of at most.
class NotePopover : public QObject {
public:
    NotePopover();
    ~NotePopover() override;

    std::function<void(const Ref<ZQBookMark>&)> didTapNote;

    void showNote(const Ref<ZQBookMark>& note, const QPointF& point, UIView* view);
    void showFootnote(const QString& text, const QPointF& point, UIView* view);
    void dismiss();

private:
    void show(const Ref<ZQNotePopViewController>& page, const QColor& fill, const QColor& stroke,
              const QPointF& point, UIView* view);

    Ref<PopoverController> popover;
};
