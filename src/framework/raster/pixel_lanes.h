#pragma once

#include <cstdint>
#include <cstring>

#ifdef __SSE2__
#include <emmintrin.h>
#endif

namespace Plim {

// Four neighbouring pixels, worked on at once. A comparison gives all ones where it holds, 0 elsewhere.
using Lanes = std::uint32_t __attribute__((vector_size(16)));
using SignedLanes = std::int32_t __attribute__((vector_size(16)));
using FloatLanes = float __attribute__((vector_size(16)));
using HalfLanes = std::uint16_t __attribute__((vector_size(16)));
inline constexpr int lane_count = 4;

inline HalfLanes AsHalves(Lanes lanes) {
  return reinterpret_cast<HalfLanes>(lanes);
}
inline Lanes AsLanes(HalfLanes halves) {
  return reinterpret_cast<Lanes>(halves);
}

inline Lanes Select(Lanes mask, Lanes yes, Lanes no) {
  return (yes & mask) | (no & ~mask);
}

inline bool AnyLane(Lanes mask) {
#ifdef __SSE2__
  return _mm_movemask_epi8(reinterpret_cast<__m128i>(mask)) != 0;
#else
  return (mask[0] | mask[1] | mask[2] | mask[3]) != 0;
#endif
}
inline bool AllLanes(Lanes mask) {
  return !AnyLane(~mask);
}

// For numbers below 2^31, which the processor compares faster.
inline Lanes IsAbove(Lanes lanes, std::int32_t limit) {
  return reinterpret_cast<Lanes>(reinterpret_cast<SignedLanes>(lanes) > limit);
}

inline Lanes IsBelowZero(Lanes lanes) {
  return reinterpret_cast<Lanes>(reinterpret_cast<SignedLanes>(lanes) < 0);
}

// Upper half times upper half plus lower half times lower half, all signed.
inline Lanes MultiplyAndAdd(Lanes a, Lanes b) {
#ifdef __SSE2__
  return reinterpret_cast<Lanes>(_mm_madd_epi16(reinterpret_cast<__m128i>(a), reinterpret_cast<__m128i>(b)));
#else
  const auto upper = (reinterpret_cast<SignedLanes>(a) >> 16) * (reinterpret_cast<SignedLanes>(b) >> 16);
  const auto lower =
      (reinterpret_cast<SignedLanes>(a << 16) >> 16) * (reinterpret_cast<SignedLanes>(b << 16) >> 16);
  return reinterpret_cast<Lanes>(upper + lower);
#endif
}

// The upper 16 bits of the products of 16-bit numbers.
inline HalfLanes MultiplyHigh(HalfLanes a, HalfLanes b) {
#ifdef __SSE2__
  return reinterpret_cast<HalfLanes>(
      _mm_mulhi_epu16(reinterpret_cast<__m128i>(a), reinterpret_cast<__m128i>(b)));
#else
  HalfLanes high;
  for (int i = 0; i < 8; ++i) high[i] = static_cast<std::uint16_t>(std::uint32_t{a[i]} * b[i] >> 16);
  return high;
#endif
}

// The same number, below 65536, in both halves of a lane: one factor for two channels.
inline HalfLanes InBothHalves(Lanes factor) {
  return AsHalves(factor | factor << 16);
}

// Factors for the channels of packed colours, 0 to 256 each.
struct ChannelFactors {
  HalfLanes red_blue;
  HalfLanes alpha_green;
};

// Every channel times its factor / 256, rounded down.
inline Lanes Scale(Lanes color, const ChannelFactors& factors) {
  const auto red_blue = AsHalves(color & 0x00FF00FF);
  const auto alpha_green = AsHalves(color >> 8 & 0x00FF00FF);
  return AsLanes(red_blue * factors.red_blue >> 8) |
         (AsLanes(alpha_green * factors.alpha_green) & 0xFF00FF00);
}

inline Lanes Scale(Lanes color, Lanes factor) {
  const HalfLanes both = InBothHalves(factor);
  return Scale(color, {both, both});
}

}  // namespace Plim
