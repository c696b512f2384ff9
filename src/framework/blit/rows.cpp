/*
 * Picks one table of row functions for the whole process, the 32-byte kernels where the processor
 * has AVX2 and the 16-byte ones compiled here otherwise, and passes each operation on to it. A
 * RowPen looks its function up once, when it is made, so a row costs one indirect call.
 */
#include "framework/blit/rows.h"

#define ROW_VECTOR_BYTES 16
#include "framework/blit/row_kernels.h"

namespace Plim::blit {

namespace {

const RowFunctions& Functions() {
#ifdef __x86_64__
  static const bool wide = __builtin_cpu_supports("avx2");
  if (wide) return wide_row_functions;
#endif
  return Kernels::functions;
}

}  // namespace

RowPen::RowPen(DrawMode mode, Weighing weighing, const Color& tint) : tint_(tint.PackArgb()) {
  // draw_ stays null, so the pen tests false and must not be called.
  if (tint.alpha == 0) return;
  const bool tinted = tint_ != 0xFFFFFFFF;
  // Premultiplied rows need a tint weighed alike: 0x80FFFFFF becomes about 0x80808080.
  if (weighing == Weighing::premultiplied) blit::Premultiply(&tint_, &tint_, 1);
  draw_ = Functions().draw[static_cast<int>(mode)][weighing == Weighing::premultiplied][tinted];
}

void Premultiply(std::uint32_t* target, const std::uint32_t* source, int count) {
  Functions().premultiply(target, source, count);
}

void MixRows(std::uint32_t* target, const std::uint32_t* const* rows, const std::uint16_t* weights,
             int row_count, int count) {
  Functions().mix_rows(target, rows, weights, row_count, count);
}

void MixPairs(std::uint32_t* target, const std::uint32_t* const* rows, const PairWeights* const* weights,
              int row_count, const int* places, int count) {
  Functions().mix_pairs(target, rows, weights, row_count, places, count);
}

}  // namespace Plim::blit
