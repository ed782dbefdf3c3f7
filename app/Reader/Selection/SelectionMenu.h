#pragma once

#include "app/Reader/Selection/Passage.h"
#include "app/Services/OpenBooks/Marks/ZQBookMark.h"

class UIView;
class ZQEpubContentViewController;
class ZQPageView;
struct ZQMenuItem;

// What can be done with the selection, or with a note or underline that was tapped.
class SelectionMenu : public QObject {
public:
    explicit SelectionMenu(ZQEpubContentViewController& content) : content(content) {}

    void showAddNoteMenu(const QRectF& rect, ZQPageView& view); // for the selection
    void showEditNoteMenu(const Ref<ZQReadNote>& note, ZQPageView& view);
    bool isVisible() const;
    void hide();

    bool underlineSelection(); // false when nothing was saved
    void editNote(const Ref<ZQBookMark>& note);

private:
    QList<ZQMenuItem> items();
    void show(const QRectF& rect, UIView& view);
    Ref<UIView> colorView(qint64 selectedIndex);

    Passage passage() const;
    void writeNote(const Passage& passage, const Ref<ZQBookMark>& edited);
    void didSaveNote(const Ref<ZQBookMark>& saved);

    void copy();
    void addLine();
    void share();
    void fixError();
    void lookUp();
    void recolor(int index);
    void remove();

    ZQEpubContentViewController& content;
    Ref<ZQBookMark> note; // none for a fresh selection
};
