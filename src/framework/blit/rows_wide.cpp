#ifdef __x86_64__

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <utility>

#include "framework/blit/rows.h"

// Only what follows is compiled for these processors; whatever it shares with other files stands above.
#pragma GCC target("avx2")
#define ROW_VECTOR_BYTES 32
#include "framework/blit/row_kernels.h"

namespace Plim::blit {

const RowFunctions wide_row_functions = Kernels::functions;

}  // namespace Plim::blit

#endif
