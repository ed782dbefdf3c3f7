#include "platform/ui/input/ComposedWord.h"

#include "platform/ui/UIResponder.h"

#include <QGuiApplication>
#include <QInputMethod>

#include <utility>

// Some methods send the word when they are told to commit it, others when they are reset.
std::function<void()> ComposedWord::finishInInputMethod = [] {
    QGuiApplication::inputMethod()->commit();
    QGuiApplication::inputMethod()->reset();
};

void ComposedWord::finish() {
    static bool isFinishing = false; // the word that comes may close its field
    if (!UIResponder::firstResponder() || std::exchange(isFinishing, true)) return;
    finishInInputMethod();
    isFinishing = false;
}
