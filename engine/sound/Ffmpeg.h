#pragma once
extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

// What the engine uses of FFmpeg, and the library that each function comes from.
#define FFMPEG_FUNCTIONS(FUNCTION) \
    FUNCTION(avutil, av_channel_layout_default) \
    FUNCTION(avutil, av_dict_free) \
    FUNCTION(avutil, av_dict_set) \
    FUNCTION(avutil, av_frame_alloc) \
    FUNCTION(avutil, av_frame_free) \
    FUNCTION(avutil, av_freep) \
    FUNCTION(avutil, av_log_set_level) \
    FUNCTION(avutil, av_malloc) \
    FUNCTION(avutil, av_strerror) \
    FUNCTION(avformat, av_find_best_stream) \
    FUNCTION(avformat, av_guess_frame_rate) \
    FUNCTION(avformat, av_read_frame) \
    FUNCTION(avformat, av_seek_frame) \
    FUNCTION(avformat, avformat_alloc_context) \
    FUNCTION(avformat, avformat_close_input) \
    FUNCTION(avformat, avformat_find_stream_info) \
    FUNCTION(avformat, avformat_open_input) \
    FUNCTION(avformat, avio_alloc_context) \
    FUNCTION(avformat, avio_context_free) \
    FUNCTION(avcodec, av_packet_alloc) \
    FUNCTION(avcodec, av_packet_free) \
    FUNCTION(avcodec, av_packet_unref) \
    FUNCTION(avcodec, avcodec_alloc_context3) \
    FUNCTION(avcodec, avcodec_flush_buffers) \
    FUNCTION(avcodec, avcodec_free_context) \
    FUNCTION(avcodec, avcodec_open2) \
    FUNCTION(avcodec, avcodec_parameters_to_context) \
    FUNCTION(avcodec, avcodec_receive_frame) \
    FUNCTION(avcodec, avcodec_send_packet) \
    FUNCTION(swresample, swr_alloc_set_opts2) \
    FUNCTION(swresample, swr_convert) \
    FUNCTION(swresample, swr_free) \
    FUNCTION(swresample, swr_init) \
    FUNCTION(swscale, sws_freeContext) \
    FUNCTION(swscale, sws_getCachedContext) \
    FUNCTION(swscale, sws_scale)

/// FFmpeg's functions. The libraries are loaded with the first sound or film: with the hundred others that they bring
/// along, that would take much of the time in which the game has to start.
struct Ffmpeg {
    Ffmpeg();
#define FFMPEG_MEMBER(library, name) decltype(&::name) name;
    FFMPEG_FUNCTIONS(FFMPEG_MEMBER)
#undef FFMPEG_MEMBER
};

/// Throws when FFmpeg is missing.
const Ffmpeg& Av();
