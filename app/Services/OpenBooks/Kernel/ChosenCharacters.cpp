/*
 * Passes text through ZQKernel's Big5 conversion while that setting is on, otherwise unchanged.
 */
#include "app/Services/OpenBooks/Kernel/ChosenCharacters.h"

#include "app/Common/ZQGlobal.h"
#include "app/Services/OpenBooks/Kernel/ZQKernel.h"

QString inChosenCharacters(const QString& text) {
    return ZQGlobal::isBig5EncodingEnabled() ? ZQKernel::convertStringBig5(text) : text;
}
