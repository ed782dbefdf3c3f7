#pragma once

class QWidget;

// Where the phone lies on the desk: as it was left, and whole on a screen.
namespace WindowPlace {
void restore(QWidget& window); // before it is shown
void turn(QWidget& window);    // with the phone; a window that nobody moves comes back to where it was
void remember(const QWidget& window);
}
