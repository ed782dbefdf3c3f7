/*
 * Copies the label through its copy constructor; the caller owns the copy.
 */
#include "engine/model/ImageLabel.h"

namespace engine {

std::unique_ptr<BaseLabel> ImageLabel::clone() const {
    return std::unique_ptr<BaseLabel>(new ImageLabel(*this));
}

}
