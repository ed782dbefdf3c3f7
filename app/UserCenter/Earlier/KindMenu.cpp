/*
 * Shows a round button with the kind buttons hidden beneath it, which slide out to the right when
 * it is tapped. setKind stores the choice and folds the menu, and setOpen brings images, alpha and
 * frames in line with chosen and isOpen. Only a tap on a kind emits kindChosen; a call to setKind
 * from outside stays silent.
 */
#include "app/UserCenter/Earlier/KindMenu.h"

#include "app/ZQFramework/Category/UIButtonZQ.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(KindMenu)

namespace {
constexpr double menuButtonSide = 44;
constexpr double menuButtonStep = 54;

// The order must match KindMenu::Kind: the constructor turns a row's index into its kind, and
// setOpen reads the row at chosen.
const struct {
    const char *label, *selected, *unselected;
} menuKinds[] = {{"发布", "PostList_MenuPostSelect", "PostList_MenuPostUnselect"},
                 {"笔记", "NoteList_MenuNoteSelect", "NoteList_MenuNoteUnselect"},
                 {"收藏的书", "StoreUp_MenuDefaultSelect", "StoreUp_MenuDefaultUnselect"},
                 {"收藏的文章", "StoreUp_MenuArticleSelect", "StoreUp_MenuArticleUnselect"},
                 {"收藏的贴子", "StoreUp_MenuPostSelect", "StoreUp_MenuPostUnselect"}};
}

KindMenu::KindMenu() {
    for (const auto& look : menuKinds) {
        // The size is read before the button is appended, so it is that button's own index: 0 for
        // Publications, 2 for Books.
        const auto choose = [this, kind = Kind(items.size())] {
            setKind(kind);
            emit kindChosen();
        };
        items << buttonWithNormalImageName(look.unselected, {}, look.selected, this, choose);
        items.last()->accessibilityLabel = look.label;
        addSubview(items.last());
    }
    startButton->setFrame({0, 0, menuButtonSide, menuButtonSide});
    startButton->accessibilityLabel = "内容菜单";
    startButton->addTarget(
        this, [this] { UIView::animate(0.2, [this] { setOpen(!isOpen); }); }, UIControl::TouchUpInside);
    // Added last, so that it lies over the folded buttons, which share its frame.
    addSubview(startButton);
    setKind(chosen);
}

void KindMenu::setKind(Kind kind) {
    chosen = kind;
    setOpen(false);
}

void KindMenu::setOpen(bool open) {
    isOpen = open;
    startButton->setImage(UIImage::imageNamed(open ? "StoreUp_Menu" : menuKinds[chosen].selected));
    for (int index = 0; index < items.size(); ++index) {
        items[index]->setSelected(index == chosen);
        items[index]->setAlpha(open ? 1 : 0);
        // Open, the first button stands at 54 and the fifth at 270, with gaps of 10 between them;
        // folded, they all lie at 0.
        items[index]->setFrame({open ? (index + 1) * menuButtonStep : 0, 0, menuButtonSide, menuButtonSide});
    }
}

bool KindMenu::pointInside(const QPointF& point, const UIEvent*) const {
    // While folded, touches beside the start button go through to what lies beneath. Open, the
    // gaps between the buttons count as the menu's too.
    return (isOpen ? bounds() : startButton->frame()).contains(point);
}

#include "moc_KindMenu.cpp"
