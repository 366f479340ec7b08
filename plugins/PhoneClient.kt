package br.org.orvu.membros

import com.facebook.react.modules.network.OkHttpClientProvider
import java.util.concurrent.TimeUnit
import okhttp3.Dispatcher
import okhttp3.OkHttpClient
import okhttp3.Request
import okhttp3.RequestBody
import okhttp3.RequestBody.Companion.toRequestBody
import okio.BufferedSink

/** All that the app reads and writes over the network goes through such a client. */
fun phoneClient(): OkHttpClient =
    // A builder that knows the app would give each client the same cache folder.
    OkHttpClientProvider.createClientBuilder()
        // A mobile network can drop a connection without a word. Unless the phone asks now and then
        // whether it is still there, every later request waits on it for many minutes.
        .pingInterval(20, TimeUnit.SECONDS)
        // It tries the addresses of a name one after the other. With a dead one in front, such as
        // broken IPv6 on a Wi-Fi, the app would give up each request before the next one's turn.
        .connectTimeout(4, TimeUnit.SECONDS)
        // Otherwise five at a time, and a ministry's pictures keep its schedules waiting.
        .dispatcher(Dispatcher().apply { maxRequestsPerHost = 20 })
        .addInterceptor { chain ->
          val request = chain.request()
          chain.proceed(if (request.method in READS) request else sentOnce(request))
        }
        .build()

private val READS = setOf("GET", "HEAD")

/**
 * The client quietly repeats a request whose connection broke, and the church may have done the
 * first one. It never repeats a body that can be read only once.
 */
private fun sentOnce(request: Request): Request {
  val body = request.body ?: ByteArray(0).toRequestBody()
  val once =
      object : RequestBody() {
        override fun contentType() = body.contentType()

        override fun contentLength() = body.contentLength()

        override fun writeTo(sink: BufferedSink) = body.writeTo(sink)

        override fun isOneShot() = true
      }
  return request.newBuilder().method(request.method, once).build()
}
