/*
 * Blends, multiplies and resamples rows of pixels in vectors whose width the including file sets
 * through ROW_VECTOR_BYTES. ForRow loads target and source, hands them to a lambda and stores what
 * it returns; the blend modes and Premultiply are such lambdas. MixRows and MixPairs run loops of
 * their own, which write whole vectors or halves of them. Kernels::functions gathers the instances
 * in one table, to be picked by mode, weighing and tint. No state is kept, and the unnamed
 * namespace gives each including file its own copy, so code for different instruction sets never
 * shares a name.
 */
#pragma once

// The arithmetic of one row, compiled anew by each file for the vector instructions that the file may use.
// Each 32-bit word is taken apart into two pairs of channels, blue and red or green and alpha, so that a
// product of two channels has room.

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <utility>

#include "framework/blit/rows.h"

namespace Plim::blit {

struct RowFunctions {
  RowPen::Draw draw[3][2][2];  // by mode, weighing and whether there is a tint
  decltype(&Premultiply) premultiply;
  decltype(&MixRows) mix_rows;
  decltype(&MixPairs) mix_pairs;
};

#ifdef __x86_64__
// For processors with the wider vector instructions.
extern const RowFunctions wide_row_functions;
#endif

namespace {

constexpr int Bytes = ROW_VECTOR_BYTES;

struct Kernels {
  typedef std::uint32_t Words __attribute__((vector_size(Bytes)));
  // Sixteen bits just hold a product of two channels: 255 * 255 is 65025.
  typedef std::uint16_t Pairs __attribute__((vector_size(Bytes)));
  typedef std::int16_t SignedPairs __attribute__((vector_size(Bytes)));
  typedef std::int32_t Ints __attribute__((vector_size(Bytes)));
  typedef std::uint64_t LongWords __attribute__((vector_size(Bytes)));
  typedef std::uint32_t HalfWords __attribute__((vector_size(Bytes / 2)));
  typedef float Floats __attribute__((vector_size(Bytes)));
  // Pixels in one vector: 4 for 16 bytes, 8 for 32.
  static constexpr int step = Bytes / 4;
  static constexpr std::uint32_t low_channels = 0x00FF00FF;
  static constexpr std::uint32_t alpha_bits = 0xFF000000;

  // The two halves of the words: b and r, g and a.
  struct Channels {
    // The first named channel lies in the low half of each word, the second in the high half.
    Pairs blue_red, green_alpha;
  };

  [[gnu::always_inline]] static Words Load(const std::uint32_t* from) {
    Words words;
    // Copied because a row need not be aligned as a vector must be.
    std::memcpy(&words, from, Bytes);
    return words;
  }
  [[gnu::always_inline]] static Channels Split(Words words) {
    // 0x80402010 becomes 0x00400010 and 0x00800020.
    return {(Pairs)(words & low_channels), (Pairs)(words >> 8 & low_channels)};
  }
  [[gnu::always_inline]] static Words Join(Channels channels) {
    // Each channel must be 255 at most, or its upper bits run into the neighbouring one.
    return (Words)channels.blue_red | (Words)channels.green_alpha << 8;
  }
  // Exactly rounded for products of two channels.
  [[gnu::always_inline]] static Pairs By255(Pairs product) {
    product += 128;
    // Divides by 255 without a division: 100 * 200 is 20000, plus 128 is 20128, plus its own 78 is
    // 20206, and the shift gives 78. The largest product, 65025, grows to 65407 and still fits.
    return (product + (product >> 8)) >> 8;
  }
  // The alpha of each word in both of its halves.
  [[gnu::always_inline]] static Pairs Alpha(Channels channels) {
    const Words words = (Words)channels.green_alpha;
    // A green and alpha word of 0x00800020 becomes 0x00800080, ready to be multiplied with either
    // pair.
    return (Pairs)(words >> 16 | (words & 0xFFFF0000));
  }
  [[gnu::always_inline]] static Pairs AddUpTo255(Pairs a, Pairs b) {
    const SignedPairs sum = (SignedPairs)(a + b);
    // A vector of 255 in each half. The sums reach 510 at most, so signed halves hold them.
    const SignedPairs most = sum - sum + 255;
    return (Pairs)(sum < most ? sum : most);
  }

  [[gnu::always_inline]] static void AddShare(Channels& sum, Words pixels, Pairs weights) {
    const Channels s = Split(pixels);
    // Nothing guards against overflow here. The callers shift by 8 in the end, so weights that add
    // up to 256 keep the brightness, and 255 * 256 plus the rounding of 128 is 65408, which fits.
    sum.blue_red += s.blue_red * weights;
    sum.green_alpha += s.green_alpha * weights;
  }

  // Calls `draw` for every full vector, and for the rest of the row on a copy.
  template <class Draw>
  [[gnu::always_inline]] static void ForRow(std::uint32_t* target, const std::uint32_t* source, int count,
                                            Draw draw) {
    int i = 0;
    for (; i + step <= count; i += step) {
      const Words words = draw(Load(target + i), Load(source + i));
      std::memcpy(target + i, &words, Bytes);
    }
    if (i == count) return;
    // The unused places stay zero. They are computed along with the others but not written back,
    // so pixels past the row are neither read nor changed. With a step of 4, a row of 10 takes two
    // vectors and a rest of 2.
    std::uint32_t rest[2][step] = {};
    const std::size_t size = (count - i) * sizeof(std::uint32_t);
    std::memcpy(rest[0], target + i, size);
    std::memcpy(rest[1], source + i, size);
    const Words words = draw(Load(rest[0]), Load(rest[1]));
    std::memcpy(target + i, &words, size);
  }

  static bool IsOpaque(const std::uint32_t* row, int count) {
    // One cleared alpha bit anywhere survives all the ANDs, so a single comparison at the end is
    // enough. An empty row counts as opaque.
    Words all = Words{} + alpha_bits;
    int i = 0;
    for (; i + step <= count; i += step) all &= Load(row + i);
    std::uint32_t lanes[step];
    const Words found = all;  // keeps the sum in a register above
    std::memcpy(lanes, &found, Bytes);
    std::uint32_t common = alpha_bits;
    for (const std::uint32_t lane : lanes) common &= lane;
    for (; i < count; ++i) common &= row[i];
    return common == alpha_bits;
  }

  template <bool tinted>
  [[gnu::always_inline]] static Channels Source(Words words, Channels tint) {
    Channels source = Split(words);
    if constexpr (tinted) {
      // A tint channel of 255 leaves its channel as it is; 128 turns 200 into 100.
      source.blue_red = By255(source.blue_red * tint.blue_red);
      source.green_alpha = By255(source.green_alpha * tint.green_alpha);
    }
    return source;
  }

  template <Weighing weighing, bool tinted>
  static void OverOpaque(std::uint32_t* target, const std::uint32_t* source, int count,
                         std::uint32_t tint_word) {
    const Channels tint = Split(Words{} + tint_word);
    ForRow(
        target, source, count, [&](Words under, Words over) __attribute__((always_inline)) {
          const Channels t = Split(under);
          const Channels s = Source<tinted>(over, tint);
          const Pairs alpha = Alpha(s);
          const Pairs rest = 255 - alpha;
          Channels mixed;
          // Straight colours are weighted here, with one rounding for both products: 200 at alpha
          // 128 over 100 is (25600 + 12700) / 255, or 150. Premultiplied ones carry their weight
          // already and are just added. For these no colour may exceed the alpha, in the tint
          // either, or the sum passes 255 and spills over in Join.
          if constexpr (weighing == Weighing::straight) {
            mixed = {By255(s.blue_red * alpha + t.blue_red * rest),
                     By255(s.green_alpha * alpha + t.green_alpha * rest)};
          } else {
            mixed = {s.blue_red + By255(t.blue_red * rest), s.green_alpha + By255(t.green_alpha * rest)};
          }
          // The target was opaque and stays so; the alpha that the formula mixed is overwritten.
          return Join(mixed) | alpha_bits;
        });
  }

  // Onto pixels that may be transparent themselves: the result's colour is mixed by the shares that source
  // and target have in its alpha.
  template <Weighing weighing, bool tinted>
  static void OverTransparent(std::uint32_t* target, const std::uint32_t* source, int count,
                              std::uint32_t tint_word) {
    const Channels tint = Split(Words{} + tint_word);
    ForRow(
        target, source, count, [&](Words under, Words over) __attribute__((always_inline)) {
          if constexpr (tinted) over = Join(Source<tinted>(over, tint));
          // Shares are in units of 1 / (255 * 255). With both alphas at 128, the source has 32640
          // and the target 128 * 127 = 16256, together 48896, which makes an alpha of 192.
          // Straight colours 200 over 100 then give 8153600 / 48896, rounded to 167.
          const Words source_share = (over >> 24) * 255;
          const Words target_share = (under >> 24) * (255 - (over >> 24));
          const Words whole = source_share + target_share;
          // The lowest bit is set so that two fully transparent pixels don't divide by zero.
          const Floats scale = 1.0f / __builtin_convertvector((Ints)(whole | 1), Floats);
          // A premultiplied colour already contains its alpha, so it gets the full share. The
          // target is read and written with straight colours either way.
          const Words color_share = weighing == Weighing::straight ? source_share : Words{} + 255 * 255;
          Words mixed = (whole + 127) / 255 << 24;
          for (int shift = 0; shift < 24; shift += 8) {
            const Words sum = (over >> shift & 255) * color_share + (under >> shift & 255) * target_share;
            const Floats channel = __builtin_convertvector((Ints)sum, Floats) * scale + 0.5f;
            // The conversion cuts off the fraction, and the 0.5 added before makes that a
            // rounding. Results above 255 are capped, as they would spill into the next channel.
            const Ints rounded = __builtin_convertvector(channel, Ints);
            mixed |= (Words)(rounded < 255 ? rounded : Ints{} + 255) << shift;
          }
          return mixed;
        });
  }

  template <Weighing weighing, bool tinted>
  static void Add(std::uint32_t* target, const std::uint32_t* source, int count, std::uint32_t tint_word) {
    const Channels tint = Split(Words{} + tint_word);
    ForRow(
        target, source, count, [&](Words under, Words over) __attribute__((always_inline)) {
          const Channels t = Split(under);
          Channels s = Source<tinted>(over, tint);
          if constexpr (weighing == Weighing::straight) {
            const Pairs alpha = Alpha(s);
            // Alpha gets multiplied by itself here, which does no harm, as the sum takes its alpha
            // from the target.
            s = {By255(s.blue_red * alpha), By255(s.green_alpha * alpha)};
          }
          const Words sum =
              Join({AddUpTo255(t.blue_red, s.blue_red), AddUpTo255(t.green_alpha, s.green_alpha)});
          return (sum & ~alpha_bits) | (under & alpha_bits);
        });
  }

  template <bool tinted>
  static void Multiply(std::uint32_t* target, const std::uint32_t* source, int count,
                       std::uint32_t tint_word) {
    const Channels tint = Split(Words{} + tint_word);
    ForRow(
        target, source, count, [&](Words under, Words over) __attribute__((always_inline)) {
          const Channels t = Split(under);
          const Channels s = Source<tinted>(over, tint);
          // The source's alpha has no say in the colours: a transparent black pixel still turns
          // the target black. White leaves it unchanged.
          const Words product = Join({By255(s.blue_red * t.blue_red), By255(s.green_alpha * t.green_alpha)});
          return (product & ~alpha_bits) | (under & alpha_bits);
        });
  }

  template <Weighing weighing, bool tinted>
  static void Over(std::uint32_t* target, const std::uint32_t* source, int count, std::uint32_t tint) {
    // Each stretch is judged by itself, so one transparent target pixel costs the slower way for
    // 64 pixels at most, not for the row. A row of 150 is taken as 64, 64 and 22. OverOpaque
    // ignores the target's alpha and may be used only where all of it is 255.
    constexpr int stretch = 64;
    for (int i = 0; i < count; i += stretch) {
      const int length = std::min(stretch, count - i);
      if (IsOpaque(target + i, length)) {
        OverOpaque<weighing, tinted>(target + i, source + i, length, tint);
      } else {
        OverTransparent<weighing, tinted>(target + i, source + i, length, tint);
      }
    }
  }

  static void Premultiply(std::uint32_t* target, const std::uint32_t* source, int count) {
    ForRow(
        target, source, count, [&](Words, Words words) __attribute__((always_inline)) {
          const Channels s = Split(words);
          const Pairs alpha = Alpha(s);
          const Words colors = Join({By255(s.blue_red * alpha), By255(s.green_alpha * alpha)});
          // Takes the alpha from the source word, because the product holds its square. Each
          // vector is loaded before it is stored, so target and source may be the same row.
          return (colors & ~alpha_bits) | (words & alpha_bits);
        });
  }

  static void MixRows(std::uint32_t* target, const std::uint32_t* const* rows, const std::uint16_t* weights,
                      int row_count, int count) {
    // There is no separate rest: the last round reads and writes a whole vector. The target and
    // all rows need room up to the next multiple of the step, 12 pixels for a count of 10 at a
    // step of 4.
    for (int i = 0; i < count; i += step) {
      // Half of 256, for rounding in the shift below. Weights 64 and 192 on 100 and 200 give 128 +
      // 6400 + 38400 = 44928, and so 175.
      Channels sum{Pairs{} + 128, Pairs{} + 128};
      for (int row = 0; row < row_count; ++row) AddShare(sum, Load(rows[row] + i), Pairs{} + weights[row]);
      const Words words = Join({sum.blue_red >> 8, sum.green_alpha >> 8});
      std::memcpy(target + i, &words, Bytes);
    }
  }

  template <std::size_t... pair>
  [[gnu::always_inline]] static LongWords LoadPairs(const std::uint32_t* row, const int* places,
                                                    std::index_sequence<pair...>) {
    const auto load = [&](int place) __attribute__((always_inline)) {
      std::uint64_t both;
      // Reads the pixel at the place and its right neighbour, so a place must not be the last
      // pixel of a row.
      std::memcpy(&both, row + place, sizeof both);
      return both;
    };
    return LongWords{load(places[pair])...};
  }
  static void MixPairs(std::uint32_t* target, const std::uint32_t* const* rows,
                       const PairWeights* const* weights, int row_count, const int* places, int count) {
    // Each target pixel takes two source pixels, so a vector yields half as many. Targets, places
    // and weights are used up to the next multiple of this number.
    constexpr int pairs = step / 2;
    for (int i = 0; i < count; i += pairs) {
      // Half the usual rounding, as the sums of left and right neighbours each start with it and
      // are added below.
      Channels sum{Pairs{} + 64, Pairs{} + 64};
      for (int row = 0; row < row_count; ++row) {
        const LongWords neighbours = LoadPairs(rows[row], places + i, std::make_index_sequence<pairs>());
        Pairs shares;
        // Each target pixel has 8 bytes of weights, two 16-bit ones per neighbour: the first
        // serves blue and green, the second red and alpha.
        std::memcpy(&shares, weights[row] + i, Bytes);
        AddShare(sum, (Words)neighbours, shares);
      }
      // Adds the right neighbour's sum to the left one's in the low word. The high word is left
      // over and is dropped when the vector is narrowed to HalfWords.
      sum.blue_red += (Pairs)((LongWords)sum.blue_red >> 32);
      sum.green_alpha += (Pairs)((LongWords)sum.green_alpha >> 32);
      const Words words = Join({sum.blue_red >> 8, sum.green_alpha >> 8});
      const HalfWords mixed = __builtin_convertvector((LongWords)words, HalfWords);
      std::memcpy(target + i, &mixed, Bytes / 2);
    }
  }

  // The order must match the indices of RowFunctions::draw: mode, then weighing with straight
  // first, then tint. Multiply doesn't depend on the weighing, so both of its places hold the same
  // functions.
  static constexpr RowFunctions functions = {
      {{{Over<Weighing::straight, false>, Over<Weighing::straight, true>},
        {Over<Weighing::premultiplied, false>, Over<Weighing::premultiplied, true>}},
       {{Add<Weighing::straight, false>, Add<Weighing::straight, true>},
        {Add<Weighing::premultiplied, false>, Add<Weighing::premultiplied, true>}},
       {{Multiply<false>, Multiply<true>}, {Multiply<false>, Multiply<true>}}},
      Premultiply,
      MixRows,
      MixPairs,
  };
};

}  // namespace

}  // namespace Plim::blit
