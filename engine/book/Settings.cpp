/*
 * Keeps the style being edited apart from the applied copy, which documents receive by value under
 * a lock.
 */
#include "engine/book/Settings.h"

namespace engine {

Settings& Settings::getInstance() {
    static Settings instance;
    return instance;
}

PageStyle Settings::getAppliedPageStyle() const {
    std::lock_guard lock(appliedMutex);
    return appliedPageStyle;
}

void Settings::applyPageStyle() {
    std::lock_guard lock(appliedMutex);
    // Settled once for all copies.
    pageStyle.getFontSize();
    pageStyle.getDefaultFontSize();
    appliedPageStyle = pageStyle;
    alternateStyleMode = pageStyle.isAlternateStyleMode();
    // Raised after the copy and under the lock: whoever sees the new version also gets the new
    // style.
    ++pageStyleVersion;
}

void Settings::setColors(int background, int foreground) {
    pageStyle.setColors(background, foreground);
    std::lock_guard lock(appliedMutex);
    // Other pending changes stay unapplied.
    appliedPageStyle.setColors(background, foreground);
}

}
