#pragma once

#include <string>

namespace engine {

/// The engine's growable buffers, always zero-terminated: UTF-16 text in DynamicArray<char16_t>, bytes in
/// DynamicArray<char>.
template <typename Unit>
using DynamicArray = std::basic_string<Unit>;

}
