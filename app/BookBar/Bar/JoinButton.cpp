/*
 * Dresses the button for a face. The Face value is the index into titles and colours, so both
 * lists must keep the order of the enum.
 */
#include "app/BookBar/Bar/JoinButton.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(JoinButton)

void JoinButton::setFace(Face face) {
    shown = face;
    setTitle(QStringList{"加入", "已加入", "退出"}[face]);
    setFont(UIFont::systemFontOfSize(face == Joined ? 13 : 14));
    UIView::setBackgroundColor(QList<QColor>{Qt::black, {61, 171, 53}, {228, 32, 34}}[face]);
}

#include "moc_JoinButton.cpp"
