// PNG and JPEG. Strangers send them, and a few bytes can ask for gigabytes or for minutes: hence the limits.
#include <csetjmp>
#include <cstdio>
#include <new>
#include <stdexcept>

#include "Engine/Render/Pictures.h"

// jpeglib.h needs what <cstdio> declares.
#include <jpeglib.h>
#include <png.h>

namespace Engine {

namespace {

// Both libraries tell of a file that they cannot read by a long jump. It passes destructors by, so `work` holds nothing
// that needs one while it calls them.
bool IsDone(std::jmp_buf& failed, const auto& work) {
    if (setjmp(failed)) return false;
    work();
    return true;
}

void Resize(Pixels& pixels, size_t width, size_t height) {
    pixels.Width = static_cast<int>(width), pixels.Height = static_cast<int>(height);
    pixels.Rgba.resize(4 * width * height);
}

uint8_t* RowOf(Pixels& pixels, size_t y) { return &pixels.Rgba[4 * y * pixels.Width]; }

// ---- PNG ----

struct PngReader {
    png_structp Png = png_create_read_struct(
        PNG_LIBPNG_VER_STRING, nullptr, [](png_structp png, png_const_charp) { png_longjmp(png, 1); },
        [](png_structp, png_const_charp) {});
    png_infop Info = png_create_info_struct(Png);
    ~PngReader() { png_destroy_read_struct(&Png, &Info, nullptr); }
};

void TakeBytes(png_structp png, png_bytep to, size_t size) {
    auto& rest = *static_cast<std::string_view*>(png_get_io_ptr(png));
    if (size > rest.size()) png_error(png, "The file ends early");
    rest.copy(reinterpret_cast<char*>(to), size);
    rest.remove_prefix(size);
}

bool ReadPng(std::string_view file, int longestSide, Pixels& pixels) {
    PngReader reader;
    const png_structp png = reader.Png;
    const png_infop info = reader.Info;
    if (!info) throw std::bad_alloc();
    return IsDone(png_jmpbuf(png), [&] {
        png_set_read_fn(png, &file, TakeBytes);
        png_set_user_limits(png, longestSide, longestSide);
        png_set_keep_unknown_chunks(png, PNG_HANDLE_CHUNK_NEVER, nullptr, -1);  // only the pixels are unpacked
        png_set_crc_action(png, PNG_CRC_QUIET_USE, PNG_CRC_QUIET_USE);          // wrong sums harm nobody
        png_set_option(png, PNG_IGNORE_ADLER32, PNG_OPTION_ON);
        png_read_info(png, info);
        png_set_expand(png);
        png_set_strip_16(png);
        png_set_gray_to_rgb(png);
        png_set_add_alpha(png, 255, PNG_FILLER_AFTER);
        const int passes = png_set_interlace_handling(png);
        png_read_update_info(png, info);
        Resize(pixels, png_get_image_width(png, info), png_get_image_height(png, info));
        for (int pass = 0; pass < passes; ++pass)
            for (int y = 0; y < pixels.Height; ++y) png_read_row(png, RowOf(pixels, y), nullptr);
    });
}

// ---- JPEG ----

struct JpegReader {
    std::jmp_buf Failed;
    jpeg_error_mgr Errors{};
    jpeg_progress_mgr Progress{};
    jpeg_decompress_struct Jpeg{};
    ~JpegReader() { jpeg_destroy_decompress(&Jpeg); }
};

void Fail(j_common_ptr jpeg) { std::longjmp(static_cast<JpegReader*>(jpeg->client_data)->Failed, 1); }

void LimitScans(j_common_ptr jpeg) {
    constexpr int most = 100;  // others have about ten
    if (reinterpret_cast<j_decompress_ptr>(jpeg)->input_scan_number > most) Fail(jpeg);
}

bool ReadJpeg(std::string_view file, int longestSide, Pixels& pixels) {
    JpegReader reader;
    jpeg_decompress_struct& jpeg = reader.Jpeg;
    jpeg.err = jpeg_std_error(&reader.Errors);
    jpeg.err->error_exit = Fail;
    jpeg.err->emit_message = [](j_common_ptr, int) {};
    jpeg.client_data = &reader;
    reader.Progress.progress_monitor = LimitScans;
    return IsDone(reader.Failed, [&] {
        jpeg_create_decompress(&jpeg);
        jpeg.progress = &reader.Progress;
        jpeg_mem_src(&jpeg, reinterpret_cast<const uint8_t*>(file.data()), file.size());
        jpeg_read_header(&jpeg, true);
        if (std::max(jpeg.image_width, jpeg.image_height) > static_cast<unsigned>(longestSide))
            std::longjmp(reader.Failed, 1);
        const bool isPrinted = jpeg.num_components == 4;
        jpeg.out_color_space = isPrinted ? JCS_CMYK : JCS_EXT_RGBA;
        jpeg_start_decompress(&jpeg);
        Resize(pixels, jpeg.output_width, jpeg.output_height);
        while (jpeg.output_scanline < jpeg.output_height) {
            uint8_t* row = RowOf(pixels, jpeg.output_scanline);
            jpeg_read_scanlines(&jpeg, &row, 1);
        }
        // Inks are written inverted, so they multiply like light.
        for (size_t i = 0; isPrinted && i < pixels.Rgba.size(); i += 4) {
            uint8_t* const ink = &pixels.Rgba[i];
            for (int c = 0; c < 3; ++c) ink[c] = static_cast<uint8_t>(ink[c] * ink[3] / 255);
            ink[3] = 255;
        }
    });
}

}  // namespace

std::optional<Pixels> Pictures::DecodePixels(std::string_view file, int longestSide) {
    Pixels pixels;
    const auto read = file.starts_with("\x89PNG") ? ReadPng : ReadJpeg;
    return read(file, longestSide, pixels) ? std::optional(std::move(pixels)) : std::nullopt;
}

std::string Pictures::EncodePng(int width, int height, std::span<const uint8_t> rgba) {
    png_image image{.version = PNG_IMAGE_VERSION,
                    .width = static_cast<png_uint_32>(width),
                    .height = static_cast<png_uint_32>(height),
                    .format = PNG_FORMAT_RGBA};
    size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string file(size, '\0');
    if (!png_image_write_to_memory(&image, file.data(), &size, false, rgba.data(), 0, nullptr))
        throw std::runtime_error(std::string("A picture cannot be written: ") + image.message);
    file.resize(size);
    return file;
}

}  // namespace Engine
